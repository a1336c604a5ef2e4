import { plugins } from './plugins';
import { app, info, storage } from './plugins/system';

// The sample build replaces this file with form.sample.ts. The groups that every start needs are part of the first
// script.
export const form = {
  ...plugins,
  app: () => Promise.resolve(app),
  info: () => Promise.resolve(info),
  storage: () => Promise.resolve(storage),
};
