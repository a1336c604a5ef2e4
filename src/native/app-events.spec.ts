import { beforeAll, beforeEach, expect, it, vi } from 'vitest';
import { appState } from '../shared/core/app-state';
import { events } from '../shared/core/events';
import { markSession, setStayLoggedIn, wasInTab } from '../shared/session/user-session';
import { InitAppEvents, LockOn, OnBack, SetLockExpireTime } from './app-events';
import { SaveLinksPayload, TakeLinksPayload } from './app-links';
import { Device } from './device';

const phone: Partial<Record<string, () => void>> = {};
let up_time = 0;
const minimize = vi.fn(() => Promise.resolve());

beforeAll(async () => {
  Device.app.on = (event, handle) => {
    phone[event] = handle;
    return Promise.resolve(() => undefined);
  };
  Device.app.onOpen = () => Promise.resolve(() => undefined);
  Device.app.minimize = minimize;
  Device.push.permission = () => Promise.resolve('denied');
  await InitAppEvents();
});

beforeEach(() => {
  Device.info.upTime = () => Promise.resolve(up_time);
  localStorage.clear();
  markSession(true);
  up_time = 5_000_000;
});

const minutes = 60_000;
/** Leaves the app for this long and comes back. Returns whether it is locked then. */
async function away(ms: number): Promise<boolean> {
  phone['pause']?.();
  await Promise.resolve();
  up_time += ms;
  phone['resume']?.();
  await vi.waitFor(() => expect(appState.in_background()).toBe(false));
  const locked = appState.locked();
  if (locked) events.emit('$native:lock:unlock');
  return locked;
}

it('locks after more than a quarter of an hour away, however long the app was used before', async () => {
  expect(await away(15 * minutes)).toBe(false);
  expect(await away(15 * minutes + 1)).toBe(true);
  up_time += 60 * minutes;
  expect(await away(1_000)).toBe(false);
  SetLockExpireTime(500);
  expect(await away(501)).toBe(true);
  SetLockExpireTime(15 * minutes);
  // Whether or not the app was locked, a restart goes on with the session.
  await vi.waitFor(() => expect(wasInTab()).toBe(true));
});

it('never locks for members who stay signed in, or are signed out', async () => {
  setStayLoggedIn(true);
  expect(await away(60 * minutes)).toBe(false);
  setStayLoggedIn(false);
  markSession(false);
  expect(await away(60 * minutes)).toBe(false);
});

it.each([
  ['goes on', 16 * minutes, true],
  ['hardly goes on', 1_000, false],
  ['was set back', -1, true],
])("without the phone's running time the clock decides: it %s", async (_, passed, locked) => {
  Device.info.upTime = () => Promise.reject(new Error('No clock'));
  const now = Date.now();
  const clock = vi.spyOn(Date, 'now').mockReturnValue(now);
  phone['pause']?.();
  clock.mockReturnValue(now + passed);
  const check = LockOn();
  await vi.waitFor(() => expect(appState.locked()).toBe(locked));
  events.emit('$native:lock:unlock');
  await check;
  clock.mockRestore();
});

it.each([0, 100])('stays covered while the member is away, even if they came back for a moment: %s', async (steps) => {
  const cover = () => document.getElementById('app-splash');
  phone['pause']?.();
  phone['resume']?.();
  for (let i = 0; i < steps; i += 1) await Promise.resolve();
  phone['pause']?.();
  await new Promise((done) => setTimeout(done, 20));
  expect(cover()).not.toBeNull();
  phone['resume']?.();
  await vi.waitFor(() => expect(cover()).toBeNull());
});

it('forgets the waiting addresses when the member logs out instead of unlocking', async () => {
  phone['pause']?.();
  await Promise.resolve();
  SaveLinksPayload('/settings');
  const check = LockOn(up_time + 16 * minutes);
  await vi.waitFor(() => expect(appState.locked()).toBe(true));
  events.emit('$native:lock:logout');
  await expect(check).rejects.toBeNull();
  expect(TakeLinksPayload()).toBeNull();
});

it('gives the back button to the newest handler that wants it, and to none while locked', () => {
  const pressed: string[] = [];
  const older = OnBack(() => pressed.push('older') > 0);
  const newer = OnBack(() => void pressed.push('newer'));
  phone['back']?.();
  expect(pressed).toEqual(['newer', 'older']);
  appState.locked.set(true);
  phone['back']?.();
  expect(minimize).toHaveBeenCalledOnce();
  appState.locked.set(false);
  newer();
  newer();
  phone['back']?.();
  expect(pressed).toEqual(['newer', 'older', 'older']);
  older();
});
