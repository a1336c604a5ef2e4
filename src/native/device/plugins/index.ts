import type { DeviceForm } from '../device';

/** The phone itself, by its plugins. */
export const plugins: DeviceForm = {
  app: async () => (await import('./system')).app,
  info: async () => (await import('./system')).info,
  keys: async () => (await import('./secrets')).keys,
  biometrics: async () => (await import('./secrets')).biometrics,
  storage: async () => (await import('./system')).storage,
  push: async () => (await import('./push')).push,
  http: async () => (await import('./outward')).http,
  browser: async () => (await import('./outward')).browser,
  share: async () => (await import('./outward')).share,
  files: async () => (await import('./files')).files,
  photos: async () => (await import('./files')).photos,
  clipboard: async () => (await import('./outward')).clipboard,
  bars: async () => (await import('./screen')).bars,
  splash: async () => (await import('./screen')).splash,
  keyboard: async () => (await import('./screen')).keyboard,
  reader: async () => (await import('./screen')).reader,
  settings: async () => (await import('./outward')).settings,
  analytics: async () => (await import('./partners')).analytics,
  updates: async () => (await import('./updates')).updates,
  referrer: async () => (await import('./partners')).referrer,
  purchases: async () => (await import('./partners')).purchases,
  finicity: async () => (await import('./partners')).finicity,
  persona: async () => (await import('./partners')).persona,
};
