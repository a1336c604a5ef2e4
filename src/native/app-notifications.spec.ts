import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import type { PushRegistration } from '../../contract/native.ts';
import { events } from '../shared/core/events';
import { setVisit } from '../shared/http/visit';
import { nativeApp } from './native-app';
import { clearUserInfo, setUserDetails } from '../shared/session/user-session';
import {
  EnrollReset,
  HasNotificationPermissions,
  Init,
  NotificationsEnroll,
  NotificationsToggle,
  onNotification,
} from './app-notifications';
import { get, set } from './app-storage';
import { Device, type Notification } from './device';
import { resetDevice } from './device/reset';
import { storeToken } from './push-token';

const registered: PushRegistration[] = [];
const ask = vi.fn(() => Promise.resolve<'granted' | 'denied'>('granted'));

beforeEach(() => {
  localStorage.clear();
  clearUserInfo();
  registered.length = 0;
  ask.mockClear();
  EnrollReset();
  setVisit('visit', '');
  vi.stubGlobal('fetch', (_: URL, { body }: { body: string }) => {
    registered.push(JSON.parse(body) as PushRegistration);
    return Promise.resolve(Response.json({}));
  });
  Device.push.permission = () => Promise.resolve('prompt');
  Device.push.ask = ask;
  Device.push.register = () => Promise.resolve();
});

afterEach(resetDevice);

it('registers a token once, again for another member, and as disabled while push is off', async () => {
  setUserDetails({ id: 'maya' });
  await storeToken('a');
  await storeToken('a');
  expect(registered).toEqual([{ token: 'a', previous: null }]);
  setUserDetails({ id: 'ana' });
  await storeToken('a');
  await set('push_system_enabled', false);
  await storeToken('b');
  expect(registered.slice(1)).toEqual([
    { token: 'a', previous: 'a' },
    { token: 'b', previous: 'a', state: 'disabled' },
  ]);
  expect(await get('push_id_old')).toBe('a');
});

it("remembers the member's choice for the next sign-in, and always tells the service", async () => {
  await set('push_id', 'a');
  await NotificationsToggle(true);
  expect(await get('push_state')).toBe('logged out');
  setUserDetails({ id: 'maya' });
  await NotificationsToggle(true);
  expect(await get('push_state')).toBe('active');
  await NotificationsToggle(false);
  expect(await get('push_state')).toBe('disabled');
  await NotificationsToggle(true);
  const on = { token: 'a', previous: 'a' };
  expect(registered).toEqual([on, { ...on, state: 'disabled' }, on]);
});

it('leaves push as each member of the phone has chosen it', async () => {
  const nothing = () => Promise.resolve(() => undefined);
  Object.assign(Device.push, { onToken: nothing, onFailure: nothing, onTapped: nothing });
  await Init();
  setUserDetails({ id: 'maya' });
  await NotificationsToggle(false);
  setUserDetails({ id: 'ana' });
  await NotificationsToggle(true);
  events.emit('$login:success', null);
  setUserDetails({ id: 'maya' });
  await expect.poll(() => get('push_system_enabled'), { timeout: 3_000 }).toBe(false);
});

it.each([
  ['Android', '11', 0],
  ['Android', '14', 1],
  ['iOS', '11', 1],
])('on %s %s the system asks the member %i times', async (platform, version, times) => {
  Device.info.get = () => Promise.resolve({ platform, version, model: '' });
  expect(await NotificationsEnroll()).toBe(true);
  expect(await NotificationsEnroll()).toBe(true);
  expect(ask).toHaveBeenCalledTimes(times);
});

it.each([
  ['Cancel', 'denied', false],
  ['Open Android Settings', 'denied', false],
  ['Open Android Settings', 'granted', true],
] as const)('after a refusal, "%s" with the system at "%s" gives %s', async (button, then, expected) => {
  HTMLDialogElement.prototype.showModal ??= () => undefined;
  Device.push.permission = () => Promise.resolve('denied');
  expect(await HasNotificationPermissions()).toBe('disabled');
  Device.settings.open = () => {
    Device.push.permission = () => Promise.resolve(then);
    setTimeout(() => events.emit('$native:inforeground'));
    return Promise.resolve();
  };
  const enabled = nativeApp.EnablePushNotifications();
  const element = await vi.waitFor(() => {
    const buttons = [...document.querySelectorAll<HTMLElement>('dialog[aria-label] button, dialog button')];
    const match = buttons.find(({ textContent }) => textContent === button);
    if (!match) throw new Error('Not yet');
    return match;
  }, 5_000); // The first click loads the code, which takes a while.
  element.click();
  expect(await enabled).toBe(expected);
  // The system's permission alone isn't enough: push must be on in the app, too.
  expect(await HasNotificationPermissions()).toBe(expected ? 'active' : 'disabled');
});

it('opens a notification once, even if the phone reports it twice', async () => {
  const [nothing, opened] = [() => Promise.resolve(() => undefined), vi.fn()];
  let tap: (notification: Notification) => void = () => undefined;
  Device.push.onTapped = (handle) => {
    tap = handle;
    return nothing();
  };
  Object.assign(Device.push, { onToken: nothing, onFailure: nothing, badge: nothing });
  await Init();
  onNotification(opened);
  for (const id of ['first', 'first', 'second']) tap({ id, data: { uri: '/budget' } });
  expect(opened).toHaveBeenCalledTimes(2);
});
