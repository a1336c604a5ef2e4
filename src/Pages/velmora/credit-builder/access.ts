import { events } from '../../../shared/core/events';
import { LocalStorage } from '../../../shared/core/stored';

/** True while the member is using a shared account, where they can't change anything. */
export const isUnauthorized = (): boolean => Boolean(LocalStorage.get('auth-user'));

export const ShowAuthorizationError = (): void =>
  events.emit('$app:error', {
    title: 'Missing Permission',
    content: "Oops. You don't have permission to make edits on this account.",
    btnText: 'Got it',
  });
