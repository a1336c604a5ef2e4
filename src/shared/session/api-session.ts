import { signal } from '@angular/core';
import type { SessionInfo } from '../../../contract/session.ts';
import { onForget } from '../core/forget';
import { LocalStorage } from '../core/stored';
import { setVisit } from '../http/visit';

/** What a call must carry to count as the member's. It is held in memory only. */
export interface ApiSession {
  pvt_id: string;
  sess_id: string;
  qfid: string;
  /** The member's public id. */
  public_id?: string;
}

const session = signal<ApiSession | null>(null);

let holder: string | undefined;
onForget(() => (holder = undefined));

/**
 * The public id of the member whose data this tab holds, even after their session has ended. The stored record may be
 * gone by then, or somebody else's: it belongs to all tabs, and people sign out and in in any of them.
 */
export const dataHolder = (): string | undefined => holder;

/** With a record, stores it first; with null, forgets the session. */
export function apiSession(record?: ApiSession | null): ApiSession | null {
  if (record !== undefined) session.set(record);
  holder = record?.public_id ?? holder;
  return session();
}

/** undefined until somebody has signed in in this tab. */
const account = signal<string | null | undefined>(undefined);
onForget(() => account.set(undefined));

/**
 * The account that this tab shows and all its calls are about: the private id of the member who shares it, or null for
 * the member's own account. Until somebody signs in, it is the account that the tab will show then. With an argument,
 * stores it first.
 */
export function shownAccount(id?: string | null): string | null {
  if (id !== undefined) account.set(id);
  const shown = account();
  return shown === undefined ? (LocalStorage.get('auth-user') ?? null) : shown;
}

/** Whether the member has switched to another account in another tab. `auth-user` is the latest choice of all tabs. */
export const isLeftBehind = (): boolean =>
  account() !== undefined && account() !== (LocalStorage.get('auth-user') ?? null);

/** Stores the session that the service reports when it finds or begins one. */
export function takeSession({ cy_pvtid, cy_sesid, __qfid, qfencrypt, signon }: SessionInfo): ApiSession {
  setVisit(__qfid, qfencrypt);
  const new_session = { pvt_id: cy_pvtid, sess_id: cy_sesid, qfid: __qfid, public_id: signon.id };
  apiSession(new_session);
  // After a reload, the member is still using the shared account. After a new sign-in, the tab still shows what it did.
  account.set(shownAccount());
  return new_session;
}
