import type { DeviceForm } from '../device';
import { groups } from '../groups';
import { info, splash, storage } from './system';

/** A browser that behaves like a phone. Small panels show what the system would show. */
export const browser: DeviceForm = {
  // These groups are needed at every start, so they aren't loaded separately.
  info: () => Promise.resolve(info),
  storage: () => Promise.resolve(storage),
  splash: () => Promise.resolve(splash),
  ...groups(() => import('./life'), 'app'),
  ...groups(() => import('./secrets'), 'keys', 'biometrics'),
  ...groups(() => import('./push'), 'push'),
  ...groups(() => import('./outward'), 'http', 'browser', 'share', 'clipboard', 'settings'),
  ...groups(() => import('./files'), 'files', 'photos'),
  ...groups(() => import('./quiet'), 'bars', 'keyboard', 'reader', 'analytics', 'referrer'),
  ...groups(() => import('./partners'), 'purchases', 'finicity', 'persona'),
  ...groups(() => import('./updates'), 'updates'),
  ...groups(() => import('./search'), 'search'),
};
