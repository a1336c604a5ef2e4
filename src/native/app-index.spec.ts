import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { checkReferrer } from './app-index';
import { withDefaults } from './app-init';
import { get, iKey } from './app-storage';
import { Device } from './device';
import { resetDevice } from './device/reset';

const mode = () => get('credit_builder_mode').catch(() => null);
const referrer = vi.fn<() => Promise<string>>();

beforeEach(() => {
  localStorage.clear();
  referrer.mockReset();
  Device.referrer.get = referrer;
});

afterEach(resetDevice);

it.each([
  ['utm_source=store&campaign=credit-builder', 'switchable'],
  ['campaign=Credit-Builder', null],
  ['campaign=credit-builder-2', null],
  ['', null],
])('an app installed from "%s" has the mode %s, and is checked once', async (from, expected) => {
  referrer.mockResolvedValue(from);
  await checkReferrer();
  await checkReferrer();
  expect(await mode()).toBe(expected);
  expect(referrer).toHaveBeenCalledOnce();
});

it('checks again at the next start if the store gave no answer', async () => {
  referrer.mockRejectedValueOnce(new Error('No store'));
  await expect(checkReferrer()).rejects.toThrow();
  expect(await iKey('credit_builder_mode_install_referrer_checked')).toBe(false);
});

it('replaces only the given groups of the phone', () => {
  const clipboard = { write: () => Promise.resolve() };
  const { plugins, startPage, updatesCheckFullArgs } = withDefaults({ plugins: { clipboard } });
  expect(plugins.clipboard).toBe(clipboard);
  expect(plugins.share).toBe(Device.share);
  expect([startPage, updatesCheckFullArgs]).toEqual(['', [0, false]]);
});
