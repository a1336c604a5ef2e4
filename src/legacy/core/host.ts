import { events } from '../../shared/core/events';
import { type FromFrame, relayed, type ToFrame } from '../../shared/core/frame-messages';
import { DataModule } from '../../shared/data/data-module';

/** Sends a message to the app around this frame, which does everything that the pages in here can't do themselves. */
export const tell = (message: FromFrame): void => parent.postMessage(message, location.origin);

export function hear(handle: (message: ToFrame) => void): void {
  addEventListener('message', ({ source, origin, data }: MessageEvent<ToFrame>) => {
    if (source === parent && origin === location.origin) handle(data);
  });
}

/** Passes on events that only the app can handle. */
export function passOn(): void {
  for (const event of relayed) events.subscribe(event, (...[data]: unknown[]) => tell({ type: 'event', event, data }));
  events.subscribe('$app:modal-opened', () => tell({ type: 'ngDialog.opened' }));
  events.subscribe('$app:modal-closing', () => tell({ type: 'ngDialog.closed' }));
  DataModule.On('clear', (key) => tell({ type: 'data-clear', data: key }));
}
