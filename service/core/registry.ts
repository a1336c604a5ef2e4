import { addressForm } from '../../contract/addresses.ts';
import type { CallName, Calls, Fields, Refused, Request } from '../../contract/calls.ts';
import { HttpError, Refusal } from './errors.ts';
import { shareWith } from '../people/members.ts';
import { type Member, state, type State, type Visit } from './state.ts';
import { upToDate } from './up-to-date.ts';
import { memberById, memberByToken, sessionOf } from './visits.ts';

interface OpenCall<N extends CallName> {
  state: State;
  visit: Visit;
  data: Fields<N>;
  params: Request<N> extends { params: infer P } ? P : object;
}

interface MemberCall<N extends CallName> extends OpenCall<N> {
  /** Whose data it is about: the signed-in member, or who shares an account with them. */
  member: Member;
  /** Who asks. */
  self: Member;
}

interface Options {
  /** false: visitors may ask too. */
  session?: boolean;
  /** Changes something: who acts on a shared account needs the right to. */
  edits?: boolean;
}

interface Entry extends Options {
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

export function on<N extends CallName>(
  name: N,
  handle: (call: MemberCall<N>) => Calls[N]['answer'],
  options?: { edits?: boolean },
): void;
export function on<N extends CallName>(
  name: N,
  handle: (call: OpenCall<N>) => Calls[N]['answer'],
  options: { session: false },
): void;
export function on(name: CallName, handle: (call: never) => object, options: Options = {}): void {
  const entry = { name, form: addressForm(name), handle, session: true, ...options };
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
export function pageData(path: string, visit: Visit, query: object): object {
  const called = `GET /d2${path}/data.json`;
  const entry = find(called);
  if (!entry || entry.session) throw new HttpError(404, 'No such page');
  return entry.handle({ state, visit, params: paramsOf(entry, called), data: query } as never);
}

export function answer(entry: Entry, called: string, fields: { requestId?: string }, caller: Caller): Reply {
  try {
    const who: Partial<Record<'self' | 'member', Member>> = entry.session ? authorize(caller, entry.edits) : {};
    // Whoever is signed in, and whose account it is about.
    const members = new Set([memberById(caller.visit.session?.member), who.self, who.member]);
    for (const member of members) if (member) upToDate(member);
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

/** The ids in the headers are only claims: session, token and accepted shares decide. */
function authorize({ visit, header }: Caller, edits = false): { self: Member; member: Member } {
  const session = sessionOf(visit);
  const named = header('sessionid');
  // A token serves who has no session, never one whose session is over.
  const self = named
    ? memberById(session?.id === named ? session.member : undefined)
    : memberByToken(header('accesstoken') ?? '');
  const claimed = header('privateid');
  const acting = header('actinguserprivateid');
  if (!self || !claimed || (acting ?? claimed) !== self.privateId) throw new HttpError(401);
  const member = claimed === self.privateId ? self : memberById(claimed);
  const share = member && shareWith(member, self);
  if (!member || (member !== self && (!share || (edits && !share.edit)))) throw new HttpError(401);
  if (session) session.viewed = member.privateId;
  return { self, member };
}
