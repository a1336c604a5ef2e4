import { events } from '../../shared/core/events';
import { type FromFrame, relayed, type ToFrame } from '../../shared/core/frame-messages';
import { DataModule } from '../../shared/data/data-module';

/** The app around this frame: all that its pages can't do themselves is asked of it. */
export const tell = (message: FromFrame): void => parent.postMessage(message, location.origin);

export function hear(handle: (message: ToFrame) => void): void {
  addEventListener('message', ({ source, origin, data }: MessageEvent<ToFrame>) => {
    if (source === parent && origin === location.origin) handle(data);
  });
}

/** What the kit says here and only the app can see to. */
export function passOn(): void {
  for (const event of relayed) events.subscribe(event, (...[data]: unknown[]) => tell({ type: 'event', event, data }));
  events.subscribe('$app:modal-opened', () => tell({ type: 'ngDialog.opened' }));
  events.subscribe('$app:modal-closing', () => tell({ type: 'ngDialog.closed' }));
  DataModule.On('clear', (key) => tell({ type: 'data-clear', data: key }));
}
