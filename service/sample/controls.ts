import type { CallName } from '../../contract/calls.ts';
import { shiftDays, shiftMonths } from '../../contract/days.ts';
import { clockShift, dayFromNow, setClock, shiftClock } from '../core/clock.ts';
import { soldInStore } from '../people/billing.ts';
import { confirmEmail, emailsOf } from '../people/members.ts';
import { type Offer, setOffer } from './updates.ts';
import { reset, type Variant } from './reset.ts';
import { state } from '../state.ts';
import { memberById, setSessions } from '../people/visits.ts';

/** Something that goes wrong with the next calls, at the request of a test or of a person who tries the sample. */
export interface Fault {
  name: CallName | '*';
  times?: number;
  delay?: number;
  status?: number;
  /** Sent instead of the handler's answer. */
  answer?: unknown;
  headers?: Record<string, string>;
  /**
   * Whether the connection is lost before or after the handler runs. "after": the change is made, but the app isn't
   * told.
   */
  drop?: 'before' | 'after';
}

let faults: Fault[] = [];
let gone = false;

export function nextFault(call: string): Fault | undefined {
  const fault = faults.find(({ name }) => name === call || name === '*');
  if (fault) fault.times = (fault.times ?? 1) - 1;
  faults = faults.filter(({ times }) => times !== 0);
  return fault;
}

export const isGone = (): boolean => gone;

/** A call as it came in, and the status of its answer. */
export interface NotedCall {
  name: string;
  data: unknown;
  status?: number;
}

const longestField = 10_000;

/** Of a file, or of anything else that is long, only the beginning is kept. */
function beginningOf(field: unknown): unknown {
  const text = typeof field === 'string' ? field : JSON.stringify(field);
  // A part of a text keeps the whole in memory, unless it is copied.
  return text.length > longestField ? structuredClone(text.slice(0, longestField)) : field;
}

/** The newest calls. */
export const calls: NotedCall[] = [];
export function note(name: string, fields: Record<string, unknown>): NotedCall {
  const data = Object.fromEntries(Object.entries(fields).map(([key, field]) => [key, beginningOf(field)]));
  const call: NotedCall = { name, data };
  calls.push(call);
  if (calls.length > 500) calls.shift();
  return call;
}

export interface Controls {
  /** Restores the sample data. With `anew`, the clock shows the real date again, too. */
  reset: { variants?: Variant[]; anew?: boolean };
  clock: { now: string };
  /** Moves the clock forward to the same time on a later day. */
  later: { days?: number; months?: number };
  session: { expiresIn: number; canExtend?: boolean };
  faults: Fault[];
  /** While this is true, every call fails as if there were no connection. The app's own files are still served. */
  gone: { gone: boolean };
  updates: Offer;
  /** Acts as if this phone had texted START, so that it receives our texts again. */
  start: { phone: string };
  /** Acts as if the link that was mailed to this address had been opened. */
  confirm: { email: string };
  /** Ends the check of an identity document with this result: the check with this id, or else the newest. */
  inquiry: { id?: string; outcome: 'completed' | 'failed' };
  /** Reports that the phone's own store has sold a plan. `buyer` is the account id that the app gave to the store. */
  purchase: { product: string; buyer: string };
}

export const controls: { [Name in keyof Controls]: (body: Controls[Name]) => void } = {
  reset: ({ variants, anew }) => {
    if (anew) shiftClock(0);
    faults = [];
    gone = false;
    calls.length = 0;
    setOffer({});
    reset(variants);
  },
  clock: ({ now }) => setClock(now),
  later: ({ days = 0, months = 0 }) => {
    const day = shiftDays(shiftMonths(dayFromNow(0), months), days);
    shiftClock(clockShift() + Date.parse(day) - Date.parse(dayFromNow(0)));
  },
  session: setSessions,
  faults: (wanted) => void (faults = wanted),
  gone: (wanted) => void (gone = wanted.gone),
  updates: setOffer,
  start: ({ phone }) => void (state.optedOut = state.optedOut.filter((number) => number !== phone)),
  confirm: ({ email }) => {
    const { member } = [...state.emailKeys.values()].findLast((sent) => sent.email === email) ?? {};
    const found =
      memberById(member) ?? state.members.find((member) => emailsOf(member).some(({ value }) => value === email));
    if (found) confirmEmail(found, email);
  },
  inquiry: ({ id, outcome }) => {
    const sessions = [...state.visits.values()].map(({ session }) => session);
    const inquiries = [...sessions, ...state.tickets.values()].flatMap((asker) => asker?.inquiry ?? []);
    const checked = id ? inquiries.find((inquiry) => inquiry.id === id) : inquiries.at(-1);
    if (checked) checked.outcome = outcome;
  },
  purchase: ({ product, buyer }) => {
    const member = state.members.find(({ signon }) => signon.accountId === buyer);
    if (member) soldInStore(member, product);
  },
};
