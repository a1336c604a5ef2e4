import { baseUrl } from '../shared/core/addresses';
import { events } from '../shared/core/events';
import { onForget } from '../shared/core/forget';
import { inAppPath, navigateTo } from '../shared/core/navigate';
import { captureException } from '../shared/core/report';
import { $http } from '../shared/http/http-module';
import { getSignOn, hasSession } from '../shared/session/user-session';
import { isNativeAndroid } from '../shared/util/platform';
import { wait } from '../shared/util/turns';
import { uniqid } from '../shared/util/uniqid';
import * as storage from './app-storage';
import { Device, type Notification } from './device';
import { emitPauseResume, expectedPause } from './expected-pause';
import { emitPayload, onNotification } from './notification-emitter';
import { type NotificationPayload, notificationPayload } from './notification-payload';
import { disableToken, storeSavedToken, storeToken } from './push-token';

export { ClearPayload, onNotification, PauseEmitter, ResumeEmitter, SaveNotifPayload } from './notification-emitter';

const ignored = (): void => undefined;
const stored = <T>(key: string): Promise<T | null> => storage.get<T>(key).catch(() => null);

/** Some phones send one token after another, so only the first three in each run are accepted. */
let accepted = 3;
let granted = false;
const token_handlers = new Set<(token: string) => void>();

export function onToken(handle: (token: string) => void): () => void {
  token_handlers.add(handle);
  return () => void token_handlers.delete(handle);
}

/** Called once, when the app is up. The notification that started the app is handled then. */
export async function Init(): Promise<void> {
  let skip_next = false;
  // An iPhone opens its own windows without pausing the app.
  expectedPause.subscribe(() => (skip_next = isNativeAndroid()));
  (window.top ?? window).document.addEventListener('resume', () => {
    if (!skip_next) {
      void StartupCheck();
      void SetBadgeCount(0);
    }
    skip_next = false;
  });
  onNotification(openPage);
  onForget(() => void releaseDevice());
  events.subscribe('$login:success', () => void afterLogin());
  await Promise.all([
    Device.push.onToken((token) => void takeToken(token)),
    Device.push.onFailure(captureException),
    Device.push.onTapped((notification) => void handleTap(notification)),
    StartupCheck(),
  ]);
  // A saved session was resumed before this module listened for sign-ins.
  if (hasSession()) void afterLogin();
}

async function takeToken(token: string): Promise<void> {
  if (!token || accepted <= 0) return;
  accepted -= 1;
  for (const handle of token_handlers) handle(token);
  if (await storage.iKey('push_system_enabled')) await storeToken(token);
}

/** In the meantime, the system may have withdrawn the permission or given the phone another token. */
export async function StartupCheck(): Promise<void> {
  if ((await stored('push_system_enabled')) !== true) return;
  granted = (await Device.push.permission().catch(() => 'denied')) === 'granted';
  if (granted) await PushEnroll();
}

/** The next member of this phone reads nothing that was meant for the one before, and gets none of it. */
async function releaseDevice(): Promise<void> {
  await Promise.all([Device.push.clear().catch(ignored), SetBadgeCount(0), storeSavedToken()]);
}

/** Where this member's choice is stored. Somebody else may use the same phone. */
const ownState = (): string => `push_state_${getSignOn()?.id ?? ''}`;

/**
 * After each sign-in, push is on or off as this member left it. For somebody who is new to this phone, it stays as it is.
 */
async function afterLogin(): Promise<void> {
  await wait(1_000); // the event comes before the new member's record
  const state = (await stored(ownState())) ?? (await stored('push_state'));
  if (state !== null) await NotificationsToggle(state !== 'disabled');
}

let last_tapped: string | undefined;

async function handleTap({ id, data, title, body }: Notification): Promise<void> {
  // An iPhone can report the notification that started the app twice.
  if (id && id === last_tapped) return;
  last_tapped = id;
  const payload = notificationPayload({ ...data, title, message: body, background: true }, !isNativeAndroid());
  if (!payload.background) return;
  emitPayload(payload);
  console.info('A notification was tapped');
  const campaign = Object.entries(payload).filter(([name]) => name.startsWith('utm_'));
  if (campaign.length) await track(Object.fromEntries(campaign));
  await SetBadgeCount(0);
}

const track = (campaign: Record<string, unknown>): Promise<unknown> =>
  $http({
    url: `${baseUrl()}/mobile.png`,
    method: 'GET',
    data: { ...campaign, stamp: uniqid() },
    events: false,
    expectedType: 'text',
  }).catch((failure: unknown) => console.warn("A tapped notification couldn't be counted", failure));

/** The address in a notification comes from outside, so only pages of ours are opened. It is about this member. */
function openPage({ uri }: NotificationPayload): void {
  const path = typeof uri === 'string' ? inAppPath(uri) : null;
  if (path) navigateTo(path, { own: true });
}

export async function SetBadgeCount(count: number): Promise<void> {
  await Device.push.badge(count).catch(ignored);
}

export const PushEnroll = (): Promise<void> => Device.push.register().catch(captureException);
/** Makes the app ask for the permission again. */
export const EnrollReset = (): void => void (granted = false);
export async function UserPermissionAsk(): Promise<boolean> {
  emitPauseResume();
  return (await Device.push.ask()) === 'granted';
}

/** Returns `on`, regardless of what the system says. */
export async function NotificationsToggle(on: boolean): Promise<boolean> {
  await storage.set('push_system_enabled', on).catch(ignored);
  const state = on ? (getSignOn() ? 'active' : 'logged out') : 'disabled';
  await storage.set('push_state', state).catch(ignored);
  if (getSignOn()) await storage.set(ownState(), state).catch(ignored);
  await (on ? Promise.all([PushEnroll(), storeSavedToken()]) : disableToken());
  return on;
}

/** Older versions of Android never ask for this permission. */
async function needsNoPrompt(): Promise<boolean> {
  const { platform, version } = await Device.info.get();
  return platform.toLowerCase() === 'android' && parseFloat(version) < 12;
}

/** Asks the member if the system requires that, and switches push on or off accordingly. */
export async function NotificationsEnroll(): Promise<boolean> {
  if (granted) return NotificationsToggle(true);
  try {
    const allowed =
      (await Device.push.permission()) === 'granted' || (await needsNoPrompt()) || (await UserPermissionAsk());
    await NotificationsToggle(allowed);
    granted = allowed;
    return allowed;
  } catch (failure) {
    captureException(failure);
    throw failure;
  }
}

export type PushStatus = 'unregistered' | 'system' | 'active' | 'disabled';

/** "system" means that the phone allows notifications, but the app hasn't switched them on. */
export async function HasNotificationPermissions(): Promise<PushStatus> {
  const permission = await Device.push.permission();
  if (permission === 'denied') return 'disabled';
  if (permission === 'prompt') return 'unregistered';
  return (await stored('push_system_enabled')) === true ? 'active' : 'system';
}

interface SettingsCallbacks {
  settingsOpen?: () => void;
  /** Called when the member comes back from the settings. */
  settingsClose?: () => void;
  cancel?: () => void;
}

/** The system asks only once. After a refusal, members have to allow notifications in its settings. */
export async function OpenNotificationSettings(callbacks: SettingsCallbacks = {}): Promise<void> {
  const { ShowModal } = await import('./components/modal');
  const [phone, where] = isNativeAndroid()
    ? ['Android', 'from your Android Settings']
    : ['iPhone', 'from: iPhone Settings > Notification Center > Quillfin'];
  const modal = ShowModal(
    `To leverage your phone's notifications, please allow Quillfin to use them first ${where}`,
    `Open ${phone} Settings`,
    'Cancel',
  );
  modal.onOk(() => {
    modal.close();
    const back = events.subscribe('$native:inforeground', () => {
      back.unsubscribe();
      callbacks.settingsClose?.();
    });
    Device.settings.open('application_details').then(callbacks.settingsOpen, captureException);
  });
  modal.onCancel(() => {
    modal.close();
    callbacks.cancel?.();
  });
}
