import { signal } from '@angular/core';
import type { SessionInfo } from '../../../contract/session.ts';
import { setVisit } from '../http/visit';

/** What a call has to carry to be the member's. In memory only. */
export interface ApiSession {
  pvt_id: string;
  sess_id: string;
  qfid: string;
}

const session = signal<ApiSession | null>(null);

/** Given a record, it is stored first; null forgets it. */
export function apiSession(record?: ApiSession | null): ApiSession | null {
  if (record !== undefined) session.set(record);
  return session();
}

/** Takes over what the service says when it finds or begins a session. */
export function takeSession({ cy_pvtid, cy_sesid, __qfid, qfencrypt }: SessionInfo): ApiSession {
  setVisit(__qfid, qfencrypt);
  const found = { pvt_id: cy_pvtid, sess_id: cy_sesid, qfid: __qfid };
  session.set(found);
  return found;
}
