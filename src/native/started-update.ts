import type { UpdatePackage } from '../../contract/native.ts';
import * as storage from './app-storage';
import { Device } from './device';
import { RestartApp } from './restart';
import { SetSupportID } from './support-id';

type Update = Pick<UpdatePackage, 'label' | 'build' | 'appVersion'>;

/** The update that was installed last, and the last one that has also started. */
const installed = 'update_installed';
const started = 'update_started';
/** Set while the last good update has its second chance. */
const retried = 'update_retried';

const stored = (key: string): Promise<Update | null> => storage.get<Update>(key).catch(() => null);

export const startedUpdate = (): Promise<Update | null> => stored(started);
export const noteInstalled = ({ label, build, appVersion }: Update): Promise<void> =>
  storage.set(installed, { label, build, appVersion });

/**
 * Notes that this bundle has started. If the phone has just gone back from one that failed, the last good update takes
 * over from the bundle that came with the app, which may be months older.
 */
export async function noteStart({ label, failed }: { label: string | null; failed: string | null }): Promise<void> {
  const [newest, { version }] = await Promise.all([stored(installed), Device.app.info()]);
  if (newest && newest.label === label) await storage.set(started, newest);
  if (label) await storage.remove(retried);
  const good = await startedUpdate();
  await Device.updates.keep([label, good?.label].filter((name) => typeof name === 'string'));
  // An update for an older version of the app would be a step back.
  if (!failed || !good || good.appVersion !== version) return;
  if (good.label === failed) {
    // The phone also gives up a bundle if the member leaves the app while it starts.
    if (await storage.iKey(retried)) return;
    await storage.set(retried, true);
  }
  await Device.updates.install(good);
  await SetSupportID(good.label);
  await RestartApp();
}
