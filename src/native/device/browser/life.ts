import type { AppPlugin } from '@capacitor/app';
import { WebPlugin } from '@capacitor/core';
import type { Notification } from '../device';
import { phone, setPhone } from './state';

/** What a test can do to the phone: `document.dispatchEvent(new CustomEvent('phone', { detail }))`. */
export type PhoneAction =
  /** Leave the app, return to it, press the back button. */
  'leave' | 'return' | 'back' | { notify: Notification } | { open: string };

class App extends WebPlugin implements Pick<AppPlugin, 'getInfo' | 'minimizeApp'> {
  getInfo = async () => ({ name: 'Quillfin', id: 'com.quillfin.sample', build: '1', version: '5.2.0' });
  minimizeApp = () => leave();

  /** What happens to the app, as the phone tells it. */
  Tell(event: 'pause' | 'resume' | 'backButton' | 'appUrlOpen', data?: object): void {
    this.notifyListeners(event, data);
  }
}
export const app = new App();

let away = false;

function move(to_away: boolean): void {
  if (away === to_away) return;
  away = to_away;
  app.Tell(away ? 'pause' : 'resume');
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
  if (start.tapped) (await import('./push')).pushNotifications.Tap(start.tapped);
  if (start.result) (await import('./search')).systemSearch.Open(start.result);
}

async function notify(notification: Notification): Promise<void> {
  if (phone().notifications !== 'granted') return;
  if (!away) return (await import('./push')).pushNotifications.Receive(notification);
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
  else if (action === 'back') app.Tell('backButton');
  else if ('notify' in action) void notify(action.notify);
  else app.Tell('appUrlOpen', { url: action.open });
});
document.addEventListener('visibilitychange', () => move(document.hidden));
document.addEventListener('keydown', ({ altKey, shiftKey, code }) => {
  if (altKey && shiftKey && code === 'KeyH') void leave();
});
