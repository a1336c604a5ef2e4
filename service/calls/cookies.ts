import type { IncomingMessage } from 'node:http';
import type { Visit } from '../state.ts';
import { memberById, sessionInfo } from '../people/visits.ts';

export const readCookies = ({ headers }: IncomingMessage): Record<string, string> =>
  Object.fromEntries((headers.cookie ?? '').split('; ').map((pair) => pair.split('=', 2)));

/**
 * The cookie that identifies the browser; scripts can't read it. The app on a phone has another origin than the
 * service, and browsers only send cookies there with `SameSite=None`. For members who stay signed in, it lasts a year.
 * Otherwise it ends with the browser or the app.
 */
export function visitCookie({ id, session }: Visit, { headers }: IncomingMessage): string {
  const same = !headers.origin || URL.parse(headers.origin)?.host === headers.host;
  const lifetime = session?.length === null ? `; Max-Age=${365 * 86_400}` : '';
  return `qf_visit=${id}; Path=/; HttpOnly; ${same ? 'SameSite=Lax' : 'SameSite=None; Secure'}${lifetime}`;
}

/** Two cookies for the app's scripts: one says that there is a session, the other who is signed in. */
export function sessionCookies(visit: Visit, called: string): string[] {
  const gone = 'Path=/; Max-Age=0';
  const member = memberById(visit.session?.member);
  if (!member) return [`cy_sess_active=; ${gone}`, ...(called === 'logout_me_out' ? [`cy_signon=; ${gone}`] : [])];
  const signon = { ...sessionInfo(visit).signon, lo_pvt_id: undefined };
  return [`cy_sess_active=1; Path=/`, `cy_signon=${encodeURIComponent(JSON.stringify(signon))}; Path=/`];
}
