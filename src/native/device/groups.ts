import type { Device, DeviceLoaders } from './device';

/** Loads several groups from the same file. */
export const groups = <F extends Partial<Device>, N extends keyof F & keyof Device>(
  load: () => Promise<F>,
  ...names: N[]
): Pick<DeviceLoaders, N> =>
  Object.fromEntries(names.map((name) => [name, async () => (await load())[name]])) as unknown as Pick<
    DeviceLoaders,
    N
  >;
