import type { NotificationPayload } from './notification-payload';
import { remembered } from './one-state';
import { ShellEvent } from './shell-event';
import { waitingPayload } from './waiting-payload';

const emitter = remembered('notifications', {
  tapped: new ShellEvent<NotificationPayload>(),
  /** Locked, or on the way to it: a tapped notification waits. */
  paused: false,
});
const waiting = waitingPayload<NotificationPayload>('notification');

/** Hears each tapped notification, with its payload. */
export const onNotification = (fn: (payload: NotificationPayload) => void): (() => void) =>
  emitter.tapped.subscribe(fn);

/** For when the app can go to its page. */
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
