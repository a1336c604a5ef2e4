import type { DeviceForm } from '../device';
import { app, info, storage } from './life';

/** A browser that behaves as a phone does: what the system would show are small panels. */
export const browser: DeviceForm = {
  app: () => Promise.resolve(app),
  info: () => Promise.resolve(info),
  keys: async () => (await import('./secrets')).keys,
  biometrics: async () => (await import('./secrets')).biometrics,
  storage: () => Promise.resolve(storage),
  push: async () => (await import('./push')).push,
  http: async () => (await import('./outward')).http,
  browser: async () => (await import('./outward')).browser,
  share: async () => (await import('./outward')).share,
  files: async () => (await import('./files')).files,
  photos: async () => (await import('./files')).photos,
  clipboard: async () => (await import('./outward')).clipboard,
  bars: async () => (await import('./quiet')).bars,
  splash: async () => (await import('./quiet')).splash,
  keyboard: async () => (await import('./quiet')).keyboard,
  reader: async () => (await import('./quiet')).reader,
  settings: async () => (await import('./outward')).settings,
  analytics: async () => (await import('./quiet')).analytics,
  updates: async () => (await import('./updates')).updates,
  referrer: async () => (await import('./quiet')).referrer,
  purchases: async () => (await import('./partners')).purchases,
  finicity: async () => (await import('./partners')).finicity,
  persona: async () => (await import('./partners')).persona,
};
