import { plugins } from './plugins';
import { app, info, storage } from './plugins/system';

// The sample build puts form.sample.ts in place of this file. What every start needs is there at once.
export const form = {
  ...plugins,
  app: () => Promise.resolve(app),
  info: () => Promise.resolve(info),
  storage: () => Promise.resolve(storage),
};
