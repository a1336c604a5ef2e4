import { HttpFailure } from '../../../shared/api/api';
import { events } from '../../../shared/core/events';

/** Reports that more alerts couldn't be loaded. The lists stay as they are. */
export function sayServerIssue(failure: unknown): void {
  if (!(failure instanceof HttpFailure)) throw failure;
  if (failure.isReported) return;
  events.emit('$app:error', {
    title: "Sorry, it's not you. It's us.",
    content: 'Apologies, but our engineers are working to resolve a server issue. Please try again.',
  });
}
