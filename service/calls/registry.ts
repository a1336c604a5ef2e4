import { addressPattern } from '../../contract/addresses.ts';
import type { CallName, Calls, Fields, Refused, Request } from '../../contract/calls.ts';
import { isOpen, type JoinStep } from '../../contract/joining.ts';
import { changesData } from '../../contract/reading.ts';
import { noteCaptcha } from '../core/captcha.ts';
import { inZoneOf } from '../core/clock.ts';
import { checkTexts } from '../core/names.ts';
import { parseRequest } from './requests.ts';
import { readable, reciphered } from '../core/wire.ts';
import { HttpError, Refusal, refuse } from '../core/errors.ts';
import { isBasic } from '../figures/plan.ts';
import { shareWith, stepOf } from '../people/members.ts';
import { type Member, state, type State, type Visit } from '../state.ts';
import { noteCheckIn } from '../credit/achievements.ts';
import { upToDate } from './up-to-date.ts';
import { checkProof, memberById, sessionByToken, sessionOf } from '../people/visits.ts';

interface Call<N extends CallName> {
  state: State;
  visit: Visit;
  data: Fields<N>;
  params: Request<N> extends { params: infer P } ? P : object;
}

/**
 * Who may make a call, and what its handler gets. `self` is the person who makes it, `member` the owner of the account
 * that it is about.
 */
interface Callers {
  /** Anybody. */
  visitor: { self?: Member };
  /** People who are signed in but not yet full members. */
  joining: { self: Member };
  /** Any member, for themselves, even while they look at a shared account. */
  self: { self: Member };
  /** The owner of the account. Guests are refused. */
  owner: { member: Member };
  /** The owner, and guests who may edit. */
  editor: { member: Member };
  /** The owner and every guest. Handlers only save something if `mayEdit` is true. */
  viewer: { member: Member; self: Member; mayEdit: boolean };
}

export interface Rights {
  by: keyof Callers;
  /** The lowest plan of the account that passes. */
  plan: 'basic' | 'premium';
}

export interface Entry extends Rights {
  name: CallName;
  pattern: RegExp;
  handle: (call: never) => object;
  fresh?: (call: never) => boolean;
  unless?: (call: never) => boolean;
  step?: JoinStep;
}

/** Who may make a call, and what else must be true. */
type Conditions<N extends CallName, By extends keyof Callers> = {
  by: By;
  /** Every plan passes if this is missing. */
  plan?: Rights['plan'];
  /**
   * When it is true, the member must have typed the password in the last ten minutes, and since signing in.
   * Otherwise the app asks for it, and then repeats the call.
   */
  fresh?: (call: Call<N> & Callers[By]) => boolean;
  /** When it is true, the account needn't have the plan. */
  unless?: (call: Call<N> & Callers[By]) => boolean;
} & (By extends 'joining' ? { /** Refused until the sign-up has got there. */ step: JoinStep } : object);

export interface Caller {
  visit: Visit;
  header: (name: string) => string | undefined;
}

export interface Reply {
  status: number;
  body: unknown;
  /** The visit that the browser continues with. */
  visit: Visit;
}

const exact = new Map<string, Entry>();
const patterns: Entry[] = [];

/**
 * Where the contract only says `answer: object`, a handler may return nothing. Then the answer is {}. `Nothing` only
 * exists because the lint rejects `void` in a union.
 */
type Result<N extends CallName, Nothing = void> =
  Calls[N]['answer'] | (object extends Required<Calls[N]['answer']> ? Nothing : never);

/** If only the caller matters, the word for `by` is enough: `on('GET budgeting/labels', 'viewer', …)`. */
export function on<N extends CallName, By extends keyof Callers>(
  name: N,
  rights: (By extends 'joining' ? never : By) | Conditions<N, By>,
  handle: (call: Call<N> & Callers[By]) => Result<N>,
): void {
  const entry = {
    name,
    pattern: addressPattern(name),
    plan: 'basic',
    ...(typeof rights === 'string' ? { by: rights } : rights),
    handle: (call) => handle(call) ?? {},
  } as Entry;
  if (name.includes(':')) patterns.push(entry);
  else exact.set(name, entry);
}

export const calls = (): Entry[] => [...exact.values(), ...patterns];

/** "POST budgeting/rules/7" is for the handler of "POST budgeting/rules/:id", unless one has just that name. */
export const find = (called: string): Entry | undefined =>
  exact.get(called) ?? patterns.find(({ pattern }) => pattern.test(called));

const paramsOf = ({ pattern }: Entry, called: string): Record<string, string> =>
  Object.fromEntries(
    Object.entries(pattern.exec(called)?.groups ?? {}).map(([name, value]) => [
      name,
      readable(() => decodeURIComponent(value)),
    ]),
  );

/** The current content of a public page's data file. */
export function pageData(path: string, visit: Visit, query: object, self?: Member): object {
  const called = `GET /d2${path}/data.json`;
  const entry = find(called);
  if (entry?.by !== 'visitor') throw new HttpError(404, 'No such page');
  const data = parseRequest(entry.name, query);
  return entry.handle({ state, visit, self, params: paramsOf(entry, called), data } as never);
}

/** For this many milliseconds, a request that is repeated after a lost answer gets the same answer. */
const answerLifetime = 15 * 60_000;

export function answer(entry: Entry, called: string, fields: { requestId?: string }, caller: Caller): Reply {
  const { visit } = caller;
  try {
    const who = authorize(entry, caller);
    if (who.self) noteCheckIn(who.self);
    for (const member of new Set([who.self, who.member])) if (member) upToDate(member);
    const { requestId } = fields;
    const data = parseRequest(entry.name, fields);
    // Not enumerable: handlers can read the id by its name, but don't store it when they copy all fields.
    Object.defineProperty(data, 'requestId', { value: requestId, enumerable: false });
    // Only the same person gets a stored answer, also after signing in again. Visitors need the same browser.
    const key = JSON.stringify([who.self?.privateId ?? visit.id, who.member?.privateId, called, requestId]);
    const before = requestId && state.answered.get(key);
    if (before && before.until > Date.now()) {
      const then = state.visits.get(before.visit) ?? visit;
      return who.self
        ? { status: 200, body: reciphered(before.body, then.fieldKey, visit.fieldKey), visit }
        : { status: 200, body: before.body, visit: then };
    }

    checkTexts(data);
    const { captcha, Captcha = captcha } = data as { captcha?: string; Captcha?: string };
    noteCaptcha(Captcha);
    const call = { state, visit, params: paramsOf(entry, called), data, ...who } as never;
    const payer = who.member ?? who.self;
    if (entry.plan === 'premium' && payer && isBasic(payer) && !entry.unless?.(call))
      refuse('This comes with Quillfin Premium.');
    if (entry.fresh?.(call)) checkProof(visit);
    // A copy: an answer doesn't change with the state, however late it is sent.
    const body = structuredClone(inZoneOf(payer, () => entry.handle(call)));
    for (const [old, { until }] of state.answered) if (until < Date.now()) state.answered.delete(old);
    if (requestId) {
      state.answered.set(key, { body, visit: visit.id, until: Date.now() + answerLifetime });
      if (payer && who.mayEdit !== false && changesData(entry.name, data)) payer.changes += 1;
    }
    return { status: 200, body, visit };
  } catch (error) {
    // Not remembered: a refusal changed nothing, and the same request may pass the next time.
    if (error instanceof Refusal)
      return { status: 200, body: { error: true, message: error.message, ...error.extras } satisfies Refused, visit };
    if (error instanceof HttpError) return { status: error.status, body: error.message, visit };
    throw error;
  }
}

interface Who {
  self?: Member;
  member?: Member;
  mayEdit?: boolean;
}

/** The ids in the headers are only claims: session, token and accepted shares decide. */
function authorize({ by, step }: Entry, { visit, header }: Caller): Who {
  const session = sessionOf(visit);
  const named = header('sessionid');
  // If somebody else has signed in in another tab, a request that was made for the first member isn't carried out.
  if (named && session && session.id !== named) throw new HttpError(401);
  // A token replaces the cookie, but never a session that is over.
  const own = named || by === 'visitor' ? session : sessionByToken(header('accesstoken') ?? '');
  const self = memberById(own?.member);
  if (by === 'visitor') return { self };

  const claimed = header('privateid');
  const acting = header('actinguserprivateid');
  if (!self || !claimed || (acting ?? claimed) !== self.privateId) throw new HttpError(401);
  if (own) own.viewed = claimed;
  if (by === 'joining' && self.signon.full) refuse('joined already');
  if (step && !isOpen(step, stepOf(self))) refuse('another step first');
  if (by === 'joining' || by === 'self') return { self };

  const member = claimed === self.privateId ? self : memberById(claimed);
  const share = member && shareWith(member, self);
  const mayEdit = member === self || Boolean(share?.edit);
  if (!member || (member !== self && !share)) throw new HttpError(401);
  if ((by === 'owner' && member !== self) || (by === 'editor' && !mayEdit)) throw new HttpError(401);
  return { self, member, mayEdit };
}
