import { type AppEvents, events, type NavigateRequest } from '../../../shared/core/events';
import { type FromFrame, type Relayed, relayed } from '../../../shared/core/frame-messages';
import { inAppPath, navigateTo } from '../../../shared/core/navigate';
import { DataModule } from '../../../shared/data/data-module';
import { ExpireSession } from '../../../shared/session/user-session';
import { decoded } from '../../../shared/util/query-text';

/** Handles messages from the older application: news about itself, and requests to the app. */
export function hear(message: FromFrame): void {
  switch (message.type) {
    case 'viewinitiated':
      return events.emit('$page:vlm:transition', false);
    case 'ngDialog.opened':
    case 'ngDialog.closed':
      return events.emit('$page:vlm:tabs', message.type === 'ngDialog.closed');
    case 'data-clear':
      return DataModule.Remove(message.data);
    case 'event':
      return relay(message.event, message.data);
  }
}

function relay(event: Relayed, data: unknown): void {
  if (!relayed.includes(event)) return;
  // The frame has noticed that the session has ended and has dropped it. The app has to do the same.
  if (event === '$api:invalid-session') ExpireSession();
  if (event !== '$page:navigate') return events.emit(event, ...([data] as AppEvents[Relayed] as []));
  const { url, method, state } = data as NavigateRequest;
  const path = inAppPath(decoded(url));
  if (path) navigateTo(path, { method, state });
}
