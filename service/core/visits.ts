import { createHmac, randomBytes, randomInt, randomUUID } from 'node:crypto';
import type { SessionInfo } from '../../contract/session.ts';
import { HttpError, refuse } from './errors.ts';
import { signOnOf } from '../figures/sign-on.ts';
import { shareWith } from '../people/members.ts';
import { type Member, type Session, state, untried, type Visit } from './state.ts';
import { now } from './clock.ts';

const usual = { length: 30 * 60_000, canExtend: true };
const secret = randomBytes(32);

/** What a browser shows to be the same as before. */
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
 * Whoever signs in or out goes on with a new cookie: a copy of the one before opens nothing. Requests that are still on
 * their way with that one find a visit in which nobody is signed in.
 */
function beginAnew(visit: Visit, session: Session | null): void {
  state.visits.set(visit.id, { ...visit, ...untried(), session: null, left: true });
  Object.assign(visit, newIds(), { session });
  delete visit.left;
  state.visits.set(visit.id, visit);
}

export const memberById = (privateId: string | undefined): Member | undefined =>
  state.members.find((one) => one.privateId === privateId);

export function signIn(visit: Visit, { privateId }: Member, stays: boolean): void {
  const length = stays ? null : usual.length;
  beginAnew(visit, {
    id: String(randomInt(1e9, 1e10)),
    member: privateId,
    length,
    endsAt: length && Date.now() + length,
    canExtend: usual.canExtend,
    provedAt: now().getTime(),
  });
}

/** Signing in counts as a proof, as do the password and a document that was checked. */
export function proveAnew({ session }: Visit): void {
  if (session) session.provedAt = now().getTime();
}

const proof_lifetime = 10 * 60_000;

export function checkProof({ session }: Visit): void {
  if (now().getTime() - (session?.provedAt ?? 0) > proof_lifetime) refuse('password needed');
}

export const signOut = (visit: Visit): void => beginAnew(visit, null);

/** A new password ends the sessions of all who may have come in with the old one. */
export function endOtherSessions({ privateId }: Member, own?: Visit): void {
  for (const visit of state.visits.values())
    if (visit !== own && visit.session?.member === privateId) visit.session = null;
}

/** The session, unless it has run out. Each call that uses it starts its time anew. */
export function sessionOf(visit: Visit): Session | null {
  const { session } = visit;
  if (session?.endsAt && session.endsAt <= Date.now()) visit.session = null;
  else if (session?.length) session.endsAt = Date.now() + session.length;
  return visit.session;
}

/** Members who chose a PIN or biometrics no longer stay signed in. */
export function endWhenIdle(visit: Visit): Pick<SessionInfo, 'expiresIn' | 'canExtend'> {
  const { session } = visit;
  if (!session) throw new HttpError(401);
  session.length ??= usual.length;
  session.endsAt = Date.now() + session.length;
  return { expiresIn: session.length, canExtend: session.canExtend };
}

/** What a test wants of the running sessions: `expiresIn` 0 ends them now. */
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

/** The account that the member looks at: a shared one as long as it is shared with them. */
function viewedBy({ viewed }: Session, self: Member): Member {
  const other = memberById(viewed);
  return other && shareWith(other, self) ? other : self;
}

const part = (value: object): string => Buffer.from(JSON.stringify(value)).toString('base64url');
const sign = (text: string): string => createHmac('sha256', secret).update(text).digest('base64url');

/** It stands for a session where there is no cookie, and ends with it. */
export function accessToken({ session }: Visit): string {
  const exp = Math.floor(Date.now() / 1000) + 24 * 3600;
  const content = `${part({ alg: 'HS256', typ: 'JWT' })}.${part({ sub: session?.member, sid: session?.id, exp })}`;
  return `${content}.${sign(content)}`;
}

/** The session that a token names, if it is ours and not out of date. */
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
