import type { Device, Notification } from '../device';
import { Listeners } from './listeners';
import { phone, setPhone } from './state';

/** What a test can do to the phone: `document.dispatchEvent(new CustomEvent('phone', { detail }))`. */
export type PhoneAction =
  /** Leave the app, return to it, press the back button. */
  'leave' | 'return' | 'back' | { notify: Notification } | { open: string };

const moves = { pause: new Listeners(), resume: new Listeners(), back: new Listeners() };
const opened = new Listeners<string>();
export const received = new Listeners<Notification>();
export const tapped = new Listeners<Notification>();
/** Opened results of the phone's search, by their address. */
export const results = new Listeners<string>();

let away = false;

function move(to_away: boolean): void {
  if (away === to_away) return;
  away = to_away;
  moves[away ? 'pause' : 'resume'].tell();
}

/** Pauses the app while a prompt of the system covers the screen. */
export async function paused<T>(show: () => Promise<T>): Promise<T> {
  move(true);
  try {
    return await show();
  } finally {
    move(false);
  }
}

async function leave(): Promise<void> {
  if (away) return;
  move(true);
  const { homeScreen } = await import('./home-screen');
  const start = await homeScreen();
  move(false);
  if (start.tapped) tapped.tell(start.tapped);
  if (start.result) results.tell(start.result);
}

function notify(notification: Notification): void {
  if (phone().notifications !== 'granted') return;
  if (!away) return received.tell(notification);
  setPhone({ arrived: [...phone().arrived, notification] });
  document.dispatchEvent(new Event('phone:arrived'));
}

document.addEventListener('phone', (event) => {
  const action = (event as CustomEvent<PhoneAction>).detail;
  // The member can't leave while a prompt of the system is open. The test has to close it first.
  if (action === 'leave' && away) return;
  event.preventDefault(); // This tells the test that the event was handled.
  if (action === 'leave') void leave();
  else if (action === 'return') document.dispatchEvent(new Event('phone:return'));
  else if (action === 'back') moves.back.tell();
  else if ('notify' in action) notify(action.notify);
  else opened.tell(action.open);
});
document.addEventListener('visibilitychange', () => move(document.hidden));
document.addEventListener('keydown', ({ altKey, shiftKey, code }) => {
  if (altKey && shiftKey && code === 'KeyH') void leave();
});

export const app: Device['app'] = {
  info: () => Promise.resolve({ name: 'Quillfin', id: 'com.quillfin.sample', version: '5.2.0' }),
  on: (event, handle) => moves[event].add(handle),
  onOpen: (handle) => opened.add(handle),
  minimize: () => leave(),
};
