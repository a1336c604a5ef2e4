import type { IncomingMessage } from 'node:http';
import type { Visit } from './state.ts';
import { memberById, sessionInfo } from './visits.ts';

export const readCookies = ({ headers }: IncomingMessage): Record<string, string> =>
  Object.fromEntries((headers.cookie ?? '').split('; ').map((pair) => pair.split('=', 2)));

/** No script can read it. From another origin, as inside a phone, it needs the form that says so. */
export function visitCookie({ id }: Visit, { headers }: IncomingMessage): string {
  const same = !headers.origin || new URL(headers.origin).host === headers.host;
  return `qf_visit=${id}; Path=/; HttpOnly; ${same ? 'SameSite=Lax' : 'SameSite=None; Secure'}`;
}

/** Two that the app reads: who is signed in, and that the session goes on. */
export function sessionCookies(visit: Visit, called: string): string[] {
  const gone = 'Path=/; Max-Age=0';
  const member = memberById(visit.session?.member);
  if (!member) return [`cy_sess_active=; ${gone}`, ...(called === 'logout_me_out' ? [`cy_signon=; ${gone}`] : [])];
  const signon = { ...sessionInfo(visit).signon, lo_pvt_id: undefined };
  return [`cy_sess_active=1; Path=/`, `cy_signon=${encodeURIComponent(JSON.stringify(signon))}; Path=/`];
}
