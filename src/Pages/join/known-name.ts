import { getSignOn } from '../../shared/session/user-session';

/** The name that the member has entered before, for example in the settings. Either part can have several words. */
export function knownName(): { first: string; last: string } {
  const { first_name: first = '', ufn: full = '' } = getSignOn() ?? {};
  return { first, last: full.slice(first.length).trim() };
}
