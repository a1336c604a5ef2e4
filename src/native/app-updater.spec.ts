/*
 * Runs the updater against a fake device and a fake clock. A request takes the next entry of
 * `answers`, so a test lists them in the order in which the updater asks, and warnings land in
 * `reports`. Bundles are signed with a key pair made for this run, whose public half goes into the
 * settings before each test. The updater module keeps its state from one test to the next: `asked`
 * stays true once the last test has set it, so tests that expect no restart must come before.
 */
import { ed25519 } from '@noble/curves/ed25519.js';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { signedText, type UpdatePackage } from '../../contract/native.ts';
import { settings } from '../shared/core/settings';
import {
  _AppStoreCheck,
  _CheckForUpdate,
  StoreUpgradeNotice,
  UpdatesCheckFull,
  UpdatesInProgress,
} from './app-updater';
import * as storage from './app-storage';
import { Device, type HttpResponse } from './device';
import { resetDevice } from './device/reset';
import { isNewer } from './store-version';

const base64 = (bytes: Uint8Array) => btoa(String.fromCharCode(...bytes));
const secret = ed25519.utils.randomSecretKey();
const reports: string[] = [];
let answers: (() => Promise<HttpResponse> | HttpResponse)[] = [];
/**
 * A string goes out as it is, which lets a test send text that isn't JSON; other data is
 * serialised first.
 */
const says =
  (data: unknown, status = 200) =>
  () => ({
    status,
    data: typeof data === 'string' ? data : JSON.stringify(data),
    headers: {},
  });
const fails = (failure: object) => () => Promise.reject(failure);

/**
 * `fields` is spread in after signing, so an overridden field keeps the signature of the old
 * content. `build` is set before signing instead.
 */
function bundle(fields: Partial<UpdatePackage> = {}, build = 2): { update: UpdatePackage } {
  const update = { label: 'v2', build, appVersion: '5.2.0', checksum: 'c', url: '/v2' };
  const signature = base64(ed25519.sign(new TextEncoder().encode(signedText(update)), secret));
  return { update: { ...update, signature, ...fields } };
}

beforeEach(() => {
  vi.useFakeTimers();
  reports.length = 0;
  vi.spyOn(console, 'warn').mockImplementation((message: string) => void reports.push(message));
  settings.updates.publicKey = base64(ed25519.getPublicKey(secret));
  // An empty queue rejects, so a request too many fails at once instead of hanging.
  Device.http.send = async () => (answers.shift() ?? fails(new Error('No more answers')))();
  Device.updates.state = () => Promise.resolve({ label: null, failed: [] });
  Device.updates.download = () => Promise.resolve();
  Device.updates.install = vi.fn(() => Promise.resolve());
  Device.updates.restart = vi.fn(() => Promise.resolve());
});

afterEach(() => {
  resetDevice();
  vi.restoreAllMocks();
  vi.useRealTimers();
});

// Parts compare as numbers, not as text: 10 is above 9 in the first row. A missing part adds
// nothing, so 5.2 isn't newer than 5.2.0.
it.each([
  ['2.10.0', '2.9.5', true],
  ['2.9.5', '2.10.0', false],
  ['5.2', '5.2.0', false],
  ['5.2.0.1', '5.2.0', true],
])('%s is newer than %s: %s', (version, than, newer) => expect(isNewer(version, than)).toBe(newer));

// The last column lists the expected warnings. One unreadable answer is made good by a second
// request, and a lost connection or a missing answer yields 0.0.0 without a warning.
it.each([
  ['what it says', [says({ android: '6.0.0', ios: '7.0.0' })], '6.0.0', []],
  ['nothing for this system', [says({ ios: '7.0.0' })], '0.0.0', []],
  ['no JSON once', [says('<html>'), says({ android: '6.0.0' })], '6.0.0', []],
  ['no JSON twice', [says('<'), says('<')], '0.0.0', ['Native App Updater failed to read updates.json (200)']],
  ['no connection', [fails({ errorcode: -1009 })], '0.0.0', []],
  ['no answer', [() => new Promise<never>(() => undefined)], '0.0.0', []],
  ['a failure', [says('', 500)], '0.0.0', ['Native App Updater failed to read updates.json ( 500)']],
])('reads the store version: %s', async (_, given, version, reported) => {
  answers = given;
  const found = _AppStoreCheck();
  // The clock has to move between the call and its `await`, or the request that gets no answer
  // would never end.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(await found).toBe(version);
  expect(reports).toEqual(reported);
});

it('shows how far the download is, and starts the new bundle a second later', async () => {
  // The first failure only starts the second attempt, which is why no report is expected at the
  // end.
  answers = [fails({ errorinfo: 'Lost' }), says(bundle())];
  const install = vi.mocked(Device.updates.install);
  install.mockImplementation(() => {
    // The bar is set to 10 for the installing step right before `install` is called.
    expect(document.querySelector('progress')?.value).toBe(10);
    return Promise.resolve();
  });
  const seen: number[] = [];
  Device.updates.download = (_, tell) => {
    // 0.456 * 100 is 45.6, which is rounded to 46.
    tell(0.456);
    seen.push(document.querySelector('progress')?.value ?? 0);
    return Promise.resolve();
  };
  expect(await _CheckForUpdate()).toBe('installed');
  expect(seen).toEqual([46]);
  expect(Device.updates.restart).not.toHaveBeenCalled();
  await vi.advanceTimersByTimeAsync(1_000);
  expect(Device.updates.restart).toHaveBeenCalledOnce();
  expect(reports).toEqual([]);
});

it('lets the member go on if the download is slow, and installs the bundle for the next start', async () => {
  answers = [says(bundle())];
  let finish = (): void => undefined;
  Device.updates.download = (_, tell) => {
    tell(0.1);
    return new Promise((resolve) => {
      finish = () => {
        tell(0.9);
        resolve();
      };
    });
  };
  const update = _CheckForUpdate();
  await vi.advanceTimersByTimeAsync(9_000);
  expect(document.querySelector('progress')).not.toBeNull();
  // This completes the 10 seconds after which the updater hides the splash screen and gives up the
  // restart. The later `tell(0.9)` must not bring the bar back.
  await vi.advanceTimersByTimeAsync(1_000);
  finish();
  expect(await update).toBe('installed');
  expect(document.querySelector('progress')).toBeNull();
  await vi.advanceTimersByTimeAsync(1_000);
  expect(Device.updates.restart).not.toHaveBeenCalled();
});

it.each([
  ['of somebody else', bundle({ signature: base64(new Uint8Array(64)) })],
  ['with another content', bundle({ checksum: 'd' })],
  ['for another app', bundle({ appVersion: '5.1.0' })],
  ['that is older than one that has run', bundle({}, 1)],
])('refuses a bundle %s', async (_, update) => {
  // Build 2 has already run, and only a lower build counts as old. The first three bundles have
  // build 2 and so fail for their own reason; the last has build 1.
  await storage.set('update_started', { label: 'v3', build: 2, appVersion: '5.2.0' });
  answers = [says(update)];
  expect(await _CheckForUpdate()).toBe('none');
  expect(Device.updates.install).not.toHaveBeenCalled();
  expect(reports).toEqual(['Native App Updater refused an update']);
});

it('gives up after 25 seconds, after two failures, and on a bundle that failed to start', async () => {
  let answer: ((response: HttpResponse) => void) | undefined;
  answers = [() => new Promise((resolve) => (answer = resolve))];
  const late = _CheckForUpdate();
  await vi.advanceTimersByTimeAsync(25_000);
  expect(await late).toBe('none');
  // The race was already settled by the timeout, so this late answer must not lead to an install.
  answer?.(says(bundle())());
  await vi.advanceTimersByTimeAsync(1_000);
  expect(Device.updates.install).not.toHaveBeenCalled();

  // The second attempt is the last: it rejects with its own failure, and both together make one
  // report.
  answers = [fails(new Error('Lost')), fails(new Error('Lost'))];
  await expect(_CheckForUpdate()).rejects.toThrow('Lost');
  // The label of the offered bundle is among those that failed, so it is rejected before its
  // signature is even looked at.
  Device.updates.state = () => Promise.resolve({ label: null, failed: ['v2'] });
  answers = [says(bundle())];
  await expect(_CheckForUpdate()).rejects.toThrow('Update package failed to install');
  expect(reports).toEqual(['Native App Updater failed (Lost)', 'Native App Updater failed to install update']);
  expect(UpdatesInProgress()).toBe(false);
});

it("shows no notice for an app that is new enough, or whose version can't be read", async () => {
  expect(await StoreUpgradeNotice('5.2.0')).toBe(false);
  // 9.0.0 would be newer, but without an installed version to compare it with, the app must not be
  // blocked.
  Device.app.info = () => Promise.reject(new Error('Unknown'));
  expect(await StoreUpgradeNotice('9.0.0')).toBe(false);
});

it('leaves members alone who have typed something, until they ask for updates themselves', async () => {
  document.body.dispatchEvent(new Event('input', { bubbles: true }));
  answers = [says(bundle())];
  expect(await _CheckForUpdate()).toBe('installed');
  await vi.advanceTimersByTimeAsync(1_000);
  expect(Device.updates.restart).not.toHaveBeenCalled();

  // The full check asks for the store version first and for the bundle second. 5.2.0 equals the
  // installed version, so no notice stops it before the bundle.
  answers = [says({ android: '5.2.0' }), says(bundle())];
  void UpdatesCheckFull(0, true);
  // The first second lets the delay and the check run; the restart timer starts only after the
  // install, so it needs another second.
  await vi.advanceTimersByTimeAsync(1_000);
  await vi.advanceTimersByTimeAsync(1_000);
  expect(Device.updates.restart).toHaveBeenCalledOnce();
  expect(reports).toEqual([]);
});
