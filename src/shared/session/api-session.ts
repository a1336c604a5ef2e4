import { signal } from '@angular/core';
import type { SessionInfo } from '../../../contract/session.ts';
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

/** With a record, stores it first; with null, forgets the session. */
export function apiSession(record?: ApiSession | null): ApiSession | null {
  if (record !== undefined) session.set(record);
  return session();
}

/** Stores the session that the service reports when it finds or begins one. */
export function takeSession({ cy_pvtid, cy_sesid, __qfid, qfencrypt, signon }: SessionInfo): ApiSession {
  setVisit(__qfid, qfencrypt);
  const new_session = { pvt_id: cy_pvtid, sess_id: cy_sesid, qfid: __qfid, public_id: signon.id };
  session.set(new_session);
  return new_session;
}
