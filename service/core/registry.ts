import { addressForm } from '../../contract/addresses.ts';
import type { CallName, Calls, Fields, Refused, Request } from '../../contract/calls.ts';
import { HttpError, Refusal, refuse } from './errors.ts';
import { isBasic } from '../figures/plan.ts';
import { shareWith } from '../people/members.ts';
import { type Member, state, type State, type Visit } from './state.ts';
import { upToDate } from './up-to-date.ts';
import { memberById, memberByToken, sessionOf } from './visits.ts';

interface Call<N extends CallName> {
  state: State;
  visit: Visit;
  data: Fields<N>;
  params: Request<N> extends { params: infer P } ? P : object;
}

/** Who may make a call, and whom its handler gets: `self` is who asks, `member` whose account it is about. */
interface Callers {
  /** Anybody. */
  visitor: { self?: Member };
  /** Who is signed in, and not a full member yet. */
  joining: { self: Member };
  /** Any member, for themselves, whichever account they look at. */
  self: { self: Member };
  /** Guests on the account are refused. */
  owner: { member: Member };
  /** The owner, and guests who may edit. */
  editor: { member: Member };
  /** The owner and every guest. It changes nothing, unless `mayEdit` is asked first. */
  viewer: { member: Member; self: Member; mayEdit: boolean };
}

interface Rights<By extends keyof Callers = keyof Callers> {
  by: By;
  /** The lowest plan of the account that passes. */
  plan: 'basic' | 'premium';
}

interface Entry extends Rights {
  name: CallName;
  form: RegExp;
  handle: (call: never) => object;
}

export interface Caller {
  visit: Visit;
  header: (name: string) => string | undefined;
}

export interface Reply {
  status: number;
  body: unknown;
}

const exact = new Map<string, Entry>();
const patterns: Entry[] = [];

export function on<N extends CallName, By extends keyof Callers>(
  name: N,
  handle: (call: Call<N> & Callers[By]) => Calls[N]['answer'],
  rights: Rights<By>,
): void {
  const entry = { name, form: addressForm(name), handle: handle as Entry['handle'], ...rights };
  if (name.includes(':')) patterns.push(entry);
  else exact.set(name, entry);
}

/** "POST budgeting/rules/7" is for the handler of "POST budgeting/rules/:id", unless one has just that name. */
export const find = (called: string): Entry | undefined =>
  exact.get(called) ?? patterns.find(({ form }) => form.test(called));

const paramsOf = ({ form }: Entry, called: string): Record<string, string> =>
  Object.fromEntries(
    Object.entries(form.exec(called)?.groups ?? {}).map(([name, value]) => [name, decodeURIComponent(value)]),
  );

/** What the file of a public page holds, made now. */
export function pageData(path: string, visit: Visit, query: object, self?: Member): object {
  const called = `GET /d2${path}/data.json`;
  const entry = find(called);
  if (entry?.by !== 'visitor') throw new HttpError(404, 'No such page');
  return entry.handle({ state, visit, self, params: paramsOf(entry, called), data: query } as never);
}

export function answer(entry: Entry, called: string, fields: { requestId?: string }, caller: Caller): Reply {
  try {
    const who = authorize(entry, caller);
    // Whoever is signed in, and whose account it is about.
    for (const member of new Set([who.self, who.member])) if (member) upToDate(member);
    const { requestId, ...data } = fields;
    // Not enumerable: handlers can read the id by its name, but don't store it when they copy all fields.
    Object.defineProperty(data, 'requestId', { value: requestId, enumerable: false });
    if (requestId && Object.hasOwn(state.answered, requestId)) return { status: 200, body: state.answered[requestId] };

    const params = paramsOf(entry, called);
    // A copy: an answer doesn't change with the state, however late it is sent.
    const body = structuredClone(entry.handle({ state, visit: caller.visit, params, data, ...who } as never));
    if (requestId) state.answered[requestId] = body;
    return { status: 200, body };
  } catch (error) {
    // Not remembered: a refusal changed nothing, and the same request may pass the next time.
    if (error instanceof Refusal)
      return { status: 200, body: { error: true, message: error.message, ...error.extras } satisfies Refused };
    if (error instanceof HttpError) return { status: error.status, body: error.message };
    throw error;
  }
}

interface Who {
  self?: Member;
  member?: Member;
  mayEdit?: boolean;
}

/** The ids in the headers are only claims: session, token and accepted shares decide. */
function authorize({ by, plan }: Entry, { visit, header }: Caller): Who {
  const session = sessionOf(visit);
  const named = header('sessionid');
  // Somebody has signed in since, in another tab. What was meant for one member never reaches the other.
  if (named && session && session.id !== named) throw new HttpError(401);
  // A token serves who has no session, never one whose session is over.
  const self = named || by === 'visitor' ? memberById(session?.member) : memberByToken(header('accesstoken') ?? '');
  if (by === 'visitor') return { self };

  const claimed = header('privateid');
  const acting = header('actinguserprivateid');
  if (!self || !claimed || (acting ?? claimed) !== self.privateId) throw new HttpError(401);
  if (session) session.viewed = claimed;
  if (by === 'joining' && self.signon.full) throw new HttpError(403, 'You are a member already');
  if (by === 'joining' || by === 'self') {
    checkPlan(self, plan);
    return { self };
  }

  const member = claimed === self.privateId ? self : memberById(claimed);
  const share = member && shareWith(member, self);
  const mayEdit = member === self || Boolean(share?.edit);
  if (!member || (member !== self && !share)) throw new HttpError(401);
  if ((by === 'owner' && member !== self) || (by === 'editor' && !mayEdit)) throw new HttpError(401);
  checkPlan(member, plan);
  return { self, member, mayEdit };
}

function checkPlan(member: Member, plan: Rights['plan']): void {
  if (plan === 'premium' && isBasic(member)) refuse('This comes with Quillfin Premium.');
}
