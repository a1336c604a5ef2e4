import type { AppError } from '../../shared/core/events';
import { LocalStorage } from '../../shared/core/stored';

/** Tells members that they can no longer use somebody else's account. The tab has started over for that reason. */
export function lostAccess(): AppError[] {
  const is_lost = LocalStorage.withSession(() => {
    const told = LocalStorage.get('lost_access');
    LocalStorage.remove('lost_access');
    return told;
  });
  const title = 'Your access to this account has ended';
  return is_lost ? [{ title, content: 'You are back in your own account.', btnText: 'Got it' }] : [];
}
