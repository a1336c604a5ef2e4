import { createHmac, randomBytes, randomInt, randomUUID } from 'node:crypto';
import type { SessionInfo } from '../../contract/session.ts';
import { HttpError, refuse } from '../core/errors.ts';
import { keepEligibility } from '../public/eligibility.ts';
import { signOnOf } from './sign-on.ts';
import { shareWith } from './members.ts';
import { noteSignIn } from './sign-ins.ts';
import { type Member, type Session, state, untried, type Visit } from '../state.ts';
import { now } from '../core/clock.ts';
import { key } from '../core/vault.ts';

const usual = { length: 30 * 60_000, canExtend: true };
const secret = key('access tokens');

/** The values by which the service recognises a browser. */
const newIds = (): Pick<Visit, 'id' | 'qfid' | 'fieldKey'> => ({
  id: randomUUID(),
  qfid: randomBytes(12).toString('hex'),
  fieldKey: randomBytes(32).toString('base64'),
});

export function visitOf(id: string | undefined): Visit {
  const known = state.visits.get(id ?? '');
  if (known) return known;
  const visit: Visit = { ...newIds(), ...untried(), session: null };
  state.visits.set(visit.id, visit);
  return visit;
}

/**
 * Signing in and signing out give the browser a new cookie, so that a copy of the old one opens nothing. The old visit
 * stays, without a session, for requests that were already on their way.
 */
function renewVisit(visit: Visit, session: Session | null): void {
  state.visits.set(visit.id, { ...visit, session: null, left: true });
  Object.assign(visit, newIds(), { session });
  delete visit.left;
  state.visits.set(visit.id, visit);
}

export const memberById = (privateId: string | undefined): Member | undefined =>
  state.members.find((member) => member.privateId === privateId);

export function signIn(visit: Visit, member: Member, stays: boolean): void {
  keepEligibility(visit, member);
  const length = stays ? null : usual.length;
  const id = String(randomInt(1e9, 1e10));
  renewVisit(visit, {
    id,
    member: member.privateId,
    length,
    endsAt: length && Date.now() + length,
    canExtend: usual.canExtend,
    provedAt: 0,
  });
  noteSignIn(member, id, visit.device);
}

/** The member has just proved who they are, with the password or an identity document. */
export function recordProof({ session }: Visit): void {
  if (session) session.provedAt = now().getTime();
}

const proof_lifetime = 10 * 60_000;

/**
 * Refuses members whose last proof in this session is more than ten minutes old. The app then asks for the password, and
 * repeats the call.
 */
export function checkProof({ session }: Visit): void {
  if (now().getTime() - (session?.provedAt ?? 0) > proof_lifetime) refuse('password needed');
}

export const signOut = (visit: Visit): void => renewVisit(visit, null);

/** After a change of the password, everybody who signed in with the old one has to sign in again. */
export function endOtherSessions({ privateId }: Member, own?: Visit): void {
  for (const visit of state.visits.values())
    if (visit !== own && visit.session?.member === privateId) visit.session = null;
}

/** The session, unless it has expired. Each call that uses the session extends it to its full length. */
export function sessionOf(visit: Visit): Session | null {
  const { session } = visit;
  if (session?.endsAt && session.endsAt <= Date.now()) visit.session = null;
  else if (session?.length) session.endsAt = Date.now() + session.length;
  return visit.session;
}

/** For members who have chosen a PIN or biometrics: from now on, their session ends when they are inactive. */
export function endWhenIdle(visit: Visit): Pick<SessionInfo, 'expiresIn' | 'canExtend'> {
  const { session } = visit;
  if (!session) throw new HttpError(401);
  session.length ??= usual.length;
  session.endsAt = Date.now() + session.length;
  return { expiresIn: session.length, canExtend: session.canExtend };
}

/** Changes all running sessions, for tests. With an `expiresIn` of 0, they end now. */
export function setSessions({ expiresIn, canExtend }: { expiresIn: number; canExtend?: boolean }): void {
  for (const { session } of state.visits.values()) {
    if (!session) continue;
    Object.assign(session, { length: expiresIn, endsAt: Date.now() + expiresIn });
    if (canExtend !== undefined) session.canExtend = canExtend;
  }
}

export function sessionInfo(visit: Visit): SessionInfo {
  const session = sessionOf(visit);
  const member = memberById(session?.member);
  if (!session || !member) throw new HttpError(401);
  return {
    cy_pvtid: member.privateId,
    cy_sesid: session.id,
    __qfid: visit.qfid,
    qfencrypt: visit.fieldKey,
    expiresIn: session.length,
    canExtend: session.canExtend,
    signon: signOnOf(member, viewedBy(session, member)),
  };
}

/** The member whose account is being looked at. Once it is no longer shared, this is `self` again. */
function viewedBy({ viewed }: Session, self: Member): Member {
  const other = memberById(viewed);
  return other && shareWith(other, self) ? other : self;
}

const part = (value: object): string => Buffer.from(JSON.stringify(value)).toString('base64url');
const sign = (text: string): string => createHmac('sha256', secret).update(text).digest('base64url');

/** A token that replaces the session's cookie in some requests. It is only valid while the session lasts. */
export function accessToken({ session }: Visit): string {
  const exp = Math.floor(Date.now() / 1000) + 24 * 3600;
  const content = `${part({ alg: 'HS256', typ: 'JWT' })}.${part({ sub: session?.member, sid: session?.id, exp })}`;
  return `${content}.${sign(content)}`;
}

/** The session that a token stands for, if the token is valid and the session still runs. */
export function sessionByToken(token: string): Session | null {
  const [head = '', payload = '', signature] = token.split('.');
  if (!signature || sign(`${head}.${payload}`) !== signature) return null;
  const { sid, exp } = JSON.parse(Buffer.from(payload, 'base64url').toString()) as { sid: string; exp: number };
  return exp * 1000 > Date.now() ? sessionById(sid) : null;
}

export function sessionById(id: string): Session | null {
  const visit = [...state.visits.values()].find(({ session }) => session?.id === id);
  return visit ? sessionOf(visit) : null;
}
