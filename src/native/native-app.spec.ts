/*
 * Checks which stored values count as a credit builder mode, and which address `OpenAppStore`
 * opens on an iPhone. Each test imports `native-app` only after it has prepared the storage or the
 * phone, because that module keeps the mode it has read.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { set, type StoredValue } from './app-storage';
import { Device } from './device';
import { resetDevice } from './device/reset';
import { CachePlatform, MockNativeGlobals } from './platform';

beforeEach(() => {
  localStorage.clear();
  // The mode is kept in a module variable, so without fresh modules the second row would still get
  // "switchable" from the first.
  vi.resetModules();
});

afterEach(resetDevice);

it.each<[StoredValue | undefined, string | null]>([
  ['switchable', 'switchable'],
  ['forced', 'forced'],
  [1, 'forced'],
  ['true', 'forced'],
  ['Switchable', null],
  [undefined, null],
])('a stored mode of %s means %s', async (stored, expected) => {
  // The last row leaves the key unwritten, to cover a phone where no mode was ever stored.
  if (stored !== undefined) await set('credit_builder_mode', stored);
  const { nativeApp } = await import('./native-app');
  expect(await nativeApp.GetCreditBuilderMode()).toBe(expected);
  expect(await nativeApp.IsCreditBuilderMode()).toBe(expected !== null);
});

it('asks for a review on an iPhone without a home button', async () => {
  const open = vi.fn(() => Promise.resolve());
  Device.browser.open = open;
  Device.info.get = () => Promise.resolve({ platform: 'iOS', model: 'iPhone14,2', version: '17' });
  // Without `nativeRuntime` on the window, `OpenAppStore` would use `window.open` instead of the
  // phone's browser.
  MockNativeGlobals();
  await CachePlatform();
  const { nativeApp } = await import('./native-app');
  nativeApp.OpenAppStore();
  // The name was cached on the top window, so the newly imported module sees it too.
  expect(nativeApp.platform()).toBe('iosx');
  await vi.waitFor(() => expect(open).toHaveBeenCalledWith(expect.stringContaining('write-review')));
});
