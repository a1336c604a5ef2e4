import type { NotificationPayload } from './notification-payload';
import { sharedWithFrame } from './one-state';
import { ShellEvent } from './shell-event';
import { waitingPayload } from './waiting-payload';

const emitter = sharedWithFrame('notifications', {
  tapped: new ShellEvent<NotificationPayload>(),
  /** The app is locked or about to lock, so a tapped notification waits. */
  paused: false,
});
const waiting = waitingPayload<NotificationPayload>('notification');

/** Calls `fn` with the payload of each tapped notification. */
export const onNotification = (fn: (payload: NotificationPayload) => void): (() => void) =>
  emitter.tapped.subscribe(fn);

/** Keeps the payload until the app can open its page. */
export const SaveNotifPayload = waiting.save;
export const ClearPayload = waiting.clear;

export const PauseEmitter = (): void => void (emitter.paused = true);

export function ResumeEmitter(): void {
  emitter.paused = false;
  const payload = waiting.take();
  if (payload) emitter.tapped.emit(payload);
}

export function emitPayload(payload: NotificationPayload): void {
  if (emitter.paused) SaveNotifPayload(payload);
  else emitter.tapped.emit(payload);
}
