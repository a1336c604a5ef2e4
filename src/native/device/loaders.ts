import type { DeviceLoaders } from './device';
import { groups } from './groups';
import { info, storage } from './plugins/system';

export const loaders: DeviceLoaders = {
  // Every start needs these two, so they are part of the first script.
  info: () => Promise.resolve(info),
  storage: () => Promise.resolve(storage),
  // Another plugin also imports this one's package, so in the first script it would come before the stand-ins.
  ...groups(() => import('./plugins/app'), 'app'),
  ...groups(() => import('./plugins/secrets'), 'keys', 'biometrics'),
  ...groups(() => import('./plugins/push'), 'push'),
  ...groups(() => import('./plugins/http'), 'http'),
  ...groups(() => import('./plugins/other-apps'), 'browser', 'share', 'clipboard', 'settings'),
  ...groups(() => import('./plugins/files'), 'files', 'photos'),
  ...groups(() => import('./plugins/screen'), 'bars', 'splash', 'keyboard', 'reader'),
  ...groups(() => import('./plugins/partners'), 'analytics', 'referrer', 'purchases', 'finicity', 'persona'),
  ...groups(() => import('./plugins/updates'), 'updates'),
  ...groups(() => import('./plugins/search'), 'search'),
};
