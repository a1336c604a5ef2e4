import { remembered } from '../one-state';
import type { Device as Groups } from './device';
import { form } from './form';

export type * from './device';

type Operations = Record<string, (...values: unknown[]) => Promise<unknown>>;

/** Every operation waits for its group. It stays the same function, so that a test can put another in its place. */
const group = (load: () => Promise<object>): object =>
  new Proxy({} as Operations, {
    get: (operations, name: string) =>
      (operations[name] ??= async (...values) => ((await load()) as Operations)[name]?.(...values)),
  });

/** The one door to the phone. */
export const Device = remembered(
  'device',
  Object.fromEntries(Object.entries(form).map(([name, load]) => [name, group(load)])) as Groups & object,
);
