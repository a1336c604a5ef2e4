/*
 * Plays through starts and failures of updates, and records in `done` what the phone is told to
 * keep, install and restart. The order matters: an update counts as good only once `noteStart` has
 * seen the label that `noteInstalled` stored last.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { Device } from './device';
import { resetDevice } from './device/reset';
import { noteInstalled, noteStart, startedUpdate } from './started-update';

/**
 * The default version has to match the one `Device.app.info()` gives here, because `noteStart`
 * reinstalls nothing for another version.
 */
const update = (build: number, appVersion = '5.2.0') => ({ label: `v${build}`, build, appVersion });
const done: string[] = [];

beforeEach(() => {
  localStorage.clear();
  done.length = 0;
  Device.updates.install = ({ label }) => Promise.resolve(void done.push(label));
  Device.updates.restart = () => Promise.resolve(void done.push('restart'));
  Device.updates.keep = (labels) => Promise.resolve(void done.push(`keep ${labels.join()}`));
});
afterEach(resetDevice);

it.each([
  ['after a newer one has failed', update(2), 'v3', ['v2', 'restart']],
  ['unless the app is newer', update(2, '5.1.0'), 'v3', []],
])('the last update that has started runs again %s', async (_, good, failed, expected) => {
  await noteInstalled(good);
  await noteStart({ label: 'v2', failed: null });
  // "v3" is installed but never starts, so "v2" remains the last good update.
  await noteInstalled(update(3));
  expect(await startedUpdate()).toEqual(good);
  done.length = 0;
  // A null label means that no update is running, so only "v2" is on the list to keep. It is then
  // installed again only if its app version fits.
  await noteStart({ label: null, failed });
  expect(done).toEqual(['keep v2', ...expected]);
});

it('an update that has started before gets one more chance, until it starts again', async () => {
  const fails = () => noteStart({ label: null, failed: 'v2' });
  await noteInstalled(update(2));
  await noteStart({ label: 'v2', failed: null });
  await fails();
  expect(done).toContain('restart');
  done.length = 0;
  // The first failure stored the mark for the second chance, so this one returns before
  // installing.
  await fails();
  expect(done).not.toContain('restart');
  // A start with a label removes that mark, so the next failure may retry again.
  await noteStart({ label: 'v2', failed: null });
  await fails();
  expect(done).toContain('restart');
});
