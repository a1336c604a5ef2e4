import { createHmac, randomBytes, randomInt, randomUUID } from 'node:crypto';
import type { SessionInfo } from '../../contract/session.ts';
import { HttpError } from './errors.ts';
import { signOnOf } from '../figures/sign-on.ts';
import { shareWith } from '../people/members.ts';
import { type Member, type Session, state, type Visit } from './state.ts';

const usual = { length: 30 * 60_000, canExtend: true };
const secret = randomBytes(32);

export function visitOf(id: string | undefined): Visit {
  const known = id && state.visits[id];
  if (known) return known;
  const visit: Visit = {
    id: randomUUID(),
    qfid: randomBytes(12).toString('hex'),
    fieldKey: randomBytes(32).toString('base64'),
    session: null,
  };
  state.visits[visit.id] = visit;
  return visit;
}

export const memberById = (privateId: string | undefined): Member | undefined =>
  state.members.find((one) => one.privateId === privateId);

export function signIn(visit: Visit, { privateId }: Member, stays: boolean): void {
  const length = stays ? null : usual.length;
  visit.session = {
    id: String(randomInt(1e9, 1e10)),
    member: privateId,
    length,
    endsAt: length && Date.now() + length,
    canExtend: usual.canExtend,
  };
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
  for (const { session } of Object.values(state.visits)) {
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

export function accessToken({ privateId }: Member): string {
  const exp = Math.floor(Date.now() / 1000) + 24 * 3600;
  const content = `${part({ alg: 'HS256', typ: 'JWT' })}.${part({ sub: privateId, exp })}`;
  return `${content}.${sign(content)}`;
}

/** Whom a token names, if it is ours and not out of date. */
export function memberByToken(token: string): Member | undefined {
  const [head = '', payload = '', signature] = token.split('.');
  if (!signature || sign(`${head}.${payload}`) !== signature) return undefined;
  const { sub, exp } = JSON.parse(Buffer.from(payload, 'base64url').toString());
  return exp * 1000 > Date.now() ? memberById(sub) : undefined;
}
