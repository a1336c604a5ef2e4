import type { DeviceForm } from '../device';
import { groups } from '../groups';

/** A real phone, reached through its plugins. */
export const plugins: DeviceForm = {
  ...groups(() => import('./system'), 'app', 'info', 'storage'),
  ...groups(() => import('./secrets'), 'keys', 'biometrics'),
  ...groups(() => import('./push'), 'push'),
  ...groups(() => import('./outward'), 'http', 'browser', 'share', 'clipboard', 'settings'),
  ...groups(() => import('./files'), 'files', 'photos'),
  ...groups(() => import('./screen'), 'bars', 'splash', 'keyboard', 'reader'),
  ...groups(() => import('./partners'), 'analytics', 'referrer', 'purchases', 'finicity', 'persona'),
  ...groups(() => import('./updates'), 'updates'),
  ...groups(() => import('./search'), 'search'),
};
