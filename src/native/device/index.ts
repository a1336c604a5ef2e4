// This comes first, because plugins look for their phone when they are loaded.
import './stand-ins';
import { sharedWithFrame } from '../one-state';
import type { Device as Groups } from './device';
import { loaders } from './loaders';

export type * from './device';

type Operations = Record<string, (...values: unknown[]) => Promise<unknown>>;

/**
 * Every operation waits until its group is loaded. Each is the same function every time, so that a test can replace it.
 */
const group = (load: () => Promise<object>): object =>
  new Proxy({} as Operations, {
    get: (operations, name: string) =>
      (operations[name] ??= async (...values) => ((await load()) as Operations)[name]?.(...values)),
  });

/** The only way to the phone: all other code uses this. */
export const Device = sharedWithFrame(
  'device',
  Object.fromEntries(Object.entries(loaders).map(([name, load]) => [name, group(load)])) as Groups & object,
);
