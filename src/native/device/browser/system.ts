import { isNativeIOS } from '../../../shared/util/platform';
import type { Device } from '../device';

export const info: Device['info'] = {
  get: () =>
    Promise.resolve(
      isNativeIOS()
        ? { platform: 'iOS', model: 'iPhone14,2', version: '17.1' }
        : { platform: 'Android', model: 'Pixel 8', version: '14' },
    ),
  id: () => Promise.resolve('sample-phone'),
  // A browser doesn't know when the machine was started, but its clock runs as steadily.
  upTime: () => Promise.resolve(Date.now()),
};

const prefix = 'phone.';

export const storage: Device['storage'] = {
  get: (key) => Promise.resolve(localStorage.getItem(prefix + key)),
  set: (key, value) => Promise.resolve(localStorage.setItem(prefix + key, value)),
  remove: (key) => Promise.resolve(localStorage.removeItem(prefix + key)),
  clear: () =>
    Promise.resolve(
      Object.keys(localStorage)
        .filter((name) => name.startsWith(prefix))
        .forEach((name) => localStorage.removeItem(name)),
    ),
};

/** A browser has no splash screen to hide. */
export const splash: Device['splash'] = { hide: () => Promise.resolve() };
