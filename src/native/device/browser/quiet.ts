import type { Device } from '../device';

/** For operations that do nothing in a browser. */
const done = (): Promise<void> => Promise.resolve();

export const bars: Device['bars'] = { color: done, style: done, overlay: done };
export const keyboard: Device['keyboard'] = { on: () => Promise.resolve(() => undefined) };
export const reader: Device['reader'] = { running: () => Promise.resolve(false), speak: done };
export const analytics: Device['analytics'] = { start: done, log: done, screen: done, crash: done };
export const referrer: Device['referrer'] = { get: () => Promise.resolve('') };
