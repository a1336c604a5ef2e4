import { plugins } from './plugins';

// The sample build puts form.sample.ts in place of this file.
export const form = plugins;
