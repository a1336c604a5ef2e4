import type { Notification } from '../device';
import { app, isAway, move } from './app';
import { phone, setPhone } from './state';

export { app as App };

/** What a test can do to the phone: `document.dispatchEvent(new CustomEvent('phone', { detail }))`. */
export type PhoneAction =
  /** Leave the app, return to it, press the back button. */
  'leave' | 'return' | 'back' | { notify: Notification } | { open: string };

async function leave(): Promise<void> {
  if (isAway()) return;
  move(true);
  const { homeScreen } = await import('./home-screen');
  const start = await homeScreen();
  move(false);
  if (start.tapped) (await import('./push')).pushNotifications.Tap(start.tapped);
  if (start.result) (await import('./search')).systemSearch.Open(start.result);
}

async function notify(notification: Notification): Promise<void> {
  if (phone().notifications !== 'granted') return;
  if (!isAway()) return (await import('./push')).pushNotifications.Receive(notification);
  setPhone({ arrived: [...phone().arrived, notification] });
  document.dispatchEvent(new Event('phone:arrived'));
}

document.addEventListener('phone', (event) => {
  const action = (event as CustomEvent<PhoneAction>).detail;
  // The member can't leave while a prompt of the system is open. The test has to close it first.
  if (action === 'leave' && isAway()) return;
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
