import type { UpdatePackage } from '../../contract/native.ts';
import { settings } from '../shared/core/settings';
import { wait } from '../shared/util/turns';
import { Speak } from './app-accessibility';
import { getHTTP } from './app-http';
import * as storage from './app-storage';
import { HideSplashScreen, SetUpdatesProgress } from './components/splashscreen';
import { Device } from './device';
import { platform } from './platform';
import { ShellEvent } from './shell-event';
import { _AppStoreCheck, isNewer, updateHost } from './store-version';
import { RestartApp } from './restart';
import { noteInstalled, startedUpdate } from './started-update';
import { SetSupportID } from './support-id';
import { hasTyped } from './typing';
import { report } from './update-report';

export { RestartApp } from './restart';
export { _AppStoreCheck, UpdatesSetEnv } from './store-version';
export { ReportUpdatesReady } from './updates-ready';

type Status = 'none' | 'installing' | 'installed';

/** Reports how far a check for updates is. */
export const UpdatesStatus = new ShellEvent<Status>();

const patience = 25_000;
/** With a weak signal, the download doesn't keep members waiting for longer than this. */
const longest_wait = 10_000;
const waits = 'cy_is_up_to_date.boolean';
let in_progress = false;
/** The first check of this run, or a later one that the member has asked for. */
let check: Promise<void> | null = null;
/** The member has asked for updates, so they expect the restart. */
let asked = false;
/** The last check took too long. */
let unanswered = false;
export const UpdatesInProgress = (): boolean => in_progress;

const ignored = (): void => undefined;

/**
 * Checks the store first, because an app that is too old gets no bundle. Without `force`, it checks only once in each
 * run. With `force`, it rejects if the check couldn't be made, because the member has to know.
 */
export async function UpdatesCheckFull(delay = 0, force = false): Promise<void> {
  if (check && !force) return;
  asked ||= force;
  // A check that is still running serves both.
  if (!check || !in_progress) check = checkAll(delay);
  await (force ? check : check.catch(ignored));
}

async function checkAll(delay: number): Promise<void> {
  in_progress = true;
  await wait(delay);
  const notice = await StoreUpgradeNotice(await _AppStoreCheck());
  if (notice) in_progress = false;
  const status = notice ? 'none' : await _CheckForUpdate();
  if (!notice && unanswered) throw new Error('No answer about updates');
  // The settings page reads this value to say whether an update is waiting.
  await (notice || status === 'installed' ? storage.set(waits, true) : storage.remove(waits)).catch(ignored);
}

/** Checks only for a newer bundle. Failures have already been reported. */
export const UpdatesCheck = (): Promise<Status> => _CheckForUpdate().catch((): Status => 'none');

function end(status: Status): Status {
  in_progress = false;
  UpdatesStatus.emit(status);
  return status;
}

interface Latest {
  update: UpdatePackage | null;
  app_version: string;
  failed: boolean;
  /** The label of the running bundle. */
  label: string | null;
}

async function latest(): Promise<Latest> {
  const [{ version }, { label, failed }] = await Promise.all([Device.app.info(), Device.updates.state()]);
  const deployment = settings.updates.deployments[platform() === 'android' ? 'android' : 'ios'];
  const { data } = await getHTTP({
    url: `${updateHost()}/quillfin/app/bundle.json`,
    data: { deployment, appVersion: version, label: label ?? '' },
  });
  const { update } = JSON.parse(data) as { update: UpdatePackage | null };
  return { update, app_version: version, failed: failed.includes(update?.label ?? ''), label };
}

export async function _CheckForUpdate(last = false): Promise<Status> {
  in_progress = true;
  let result: Latest | undefined;
  try {
    result = await Promise.race([latest(), wait(patience).then(() => undefined)]);
  } catch (failure) {
    if (!last) return _CheckForUpdate(true);
    const { message, errorinfo } = failure as { message?: string; errorinfo?: string };
    report(`Native App Updater failed (${message ?? errorinfo})`);
    in_progress = false;
    throw failure;
  }
  unanswered = !result;
  if (!result?.update?.appVersion) return end('none');
  const { update, app_version, failed, label } = result;
  if (failed) {
    in_progress = false;
    const details = { code: 1, error: 'rolledback', errordetails: update.label };
    report('Native App Updater failed to install update', details);
    throw new Error('Update package failed to install');
  }
  const { isSigned } = await import('./update-signature');
  // An older bundle, with a fault that is known by now, never comes back.
  const is_old = update.label === label || update.build < ((await startedUpdate())?.build ?? 0);
  if (update.appVersion !== app_version || is_old || !isSigned(update)) {
    report('Native App Updater refused an update', { label: update.label, appVersion: update.appVersion });
    return end('none');
  }
  return _SyncUpdate(update);
}

/**
 * Downloads and installs the bundle, and restarts the app. If the member has typed something, or the download takes too
 * long, they aren't disturbed: the phone takes the new bundle at its next start.
 */
export async function _SyncUpdate(update: UpdatePackage): Promise<Status> {
  let restarts = asked || !hasTyped();
  const showProgress = (...step: Parameters<typeof SetUpdatesProgress>): void => {
    if (restarts) SetUpdatesProgress(...step);
  };
  const waiting = setTimeout(() => {
    if (asked || !restarts) return;
    restarts = false;
    HideSplashScreen();
  }, longest_wait);
  try {
    showProgress(0, 0, 'Downloading Updates');
    await Device.updates
      .download(update, (done) => showProgress(Math.round(done * 100), 150, 'Downloading Updates'))
      .finally(() => clearTimeout(waiting));
    showProgress(10, 0, 'Installing Updates');
    UpdatesStatus.emit('installing');
    if (restarts) void Speak('Installing Updates');
    await Device.updates.install(update);
  } catch (failure) {
    if (restarts) HideSplashScreen();
    report('Native App Updater failed to install update', String(failure));
    end('none');
    throw failure;
  }
  await noteInstalled(update).catch(ignored);
  await SetPackageDetails(update.label);
  end('installed');
  if (!restarts) return 'installed';
  void Speak('Restarting application to apply updates');
  SetUpdatesProgress(100, 300);
  setTimeout(() => void RestartApp(), 1_000);
  return 'installed';
}

/** Reports and emails to our support mention the bundle. */
export const SetPackageDetails = async (label: string): Promise<void> =>
  void (await SetSupportID(label).catch(ignored));

/** Blocks the app until it is updated in the store. Without a version, it always does. */
export async function StoreUpgradeNotice(store_version?: string): Promise<boolean> {
  if (store_version) {
    const installed = await Device.app.info().catch(() => null);
    if (!installed || !isNewer(store_version, installed.version)) return false;
  }
  const { ShowModal } = await import('./components/modal');
  const [store, link] =
    platform() === 'android' ? ['Play Store', settings.stores.android.app] : ['App Store', settings.stores.ios.page];
  const notice = ShowModal(
    `<h2>A new version is available</h2>
    <p>A new version is available on ${store}. Please update your application before continuing.</p>`,
    'Update Now',
    null,
  );
  notice.onOk(() => void Device.browser.open(link).catch(ignored));
  return true;
}
