import type { DeviceForm } from '../device';

/** A browser that behaves as a phone does: what the system would show are small panels. */
export const browser: DeviceForm = {
  app: async () => (await import('./life')).app,
  info: async () => (await import('./life')).info,
  keys: async () => (await import('./secrets')).keys,
  biometrics: async () => (await import('./secrets')).biometrics,
  storage: async () => (await import('./life')).storage,
  push: async () => (await import('./push')).push,
  http: async () => (await import('./outward')).http,
  browser: async () => (await import('./outward')).browser,
  share: async () => (await import('./outward')).share,
  files: async () => (await import('./files')).files,
  photos: async () => (await import('./files')).photos,
  clipboard: async () => (await import('./outward')).clipboard,
  bars: async () => (await import('./partners')).bars,
  splash: async () => (await import('./partners')).splash,
  keyboard: async () => (await import('./partners')).keyboard,
  reader: async () => (await import('./partners')).reader,
  settings: async () => (await import('./outward')).settings,
  analytics: async () => (await import('./partners')).analytics,
  updates: async () => (await import('./updates')).updates,
  referrer: async () => (await import('./partners')).referrer,
  purchases: async () => (await import('./partners')).purchases,
  finicity: async () => (await import('./partners')).finicity,
  persona: async () => (await import('./partners')).persona,
};
