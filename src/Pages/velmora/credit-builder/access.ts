import { events } from '../../../shared/core/events';

/** Says that somebody who uses a shared account can't change anything here. */
export const ShowAuthorizationError = (): void =>
  events.emit('$app:error', {
    title: 'Missing Permission',
    content: "Oops. You don't have permission to make edits on this account.",
    btnText: 'Got it',
  });
