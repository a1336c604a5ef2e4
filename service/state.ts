import type { DeviceRecord } from '../contract/session.ts';
import { dayFromNow } from './core/clock.ts';
import { type Community, seedCommunity } from './seed/community.ts';
import { type CreditBuilderSeed, seedCreditBuilder } from './seed/credit-builder.ts';
import { type BillingSeed, seedBilling } from './seed/billing.ts';
import { type CalculatorSeed, seedCalculators } from './seed/calculators.ts';
import { type DashboardSeed, seedDashboards } from './seed/dashboards.ts';
import { type DebtSeed, seedDebts } from './seed/debts.ts';
import { type IdentitySeed, seedIdentity } from './seed/identity.ts';
import { type LoanSearchSeed, seedLoanSearch } from './seed/loan-search.ts';
import { type MoneySeed, seedMoney } from './seed/money.ts';
import { type AccountSeed, people, type Person } from './seed/people.ts';
import { type ProgrammeSeed, seedProgramme } from './seed/programme.ts';
import { type NewsSeed, seedNews } from './seed/news.ts';
import { type QuillmarkSeed, seedQuillmark } from './seed/quillmark.ts';
import { type RatingSeed, seedRatings } from './seed/ratings.ts';
import { type ReportSeed, seedReport } from './seed/report.ts';
import { type SettingsSeed, seedSettings } from './seed/settings.ts';
import { tellOfMerchant } from './seed/timeline.ts';

/** Everything that the service knows about a member. Each area adds its own part, on a line of its own. */
// prettier-ignore
export type Member = AccountSeed
  & CreditBuilderSeed
  & BillingSeed
  & CalculatorSeed
  & DashboardSeed
  & DebtSeed
  & IdentitySeed
  & LoanSearchSeed
  & MoneySeed
  & NewsSeed
  & ProgrammeSeed
  & QuillmarkSeed
  & RatingSeed
  & ReportSeed
  & SettingsSeed
  & {
    /** The last day that the service has played for this member. */
    playedUntil: string;
    /** By how many minutes their clocks are behind UTC, as the device said on which they last signed in. */
    minutesBehind?: number;
    /** How many changes were made to the account, so that every device notices those of the others. */
    changes: number;
  };

/** One browser. It exists before anybody signs in, and holds at most one session. */
export interface Visit {
  id: string;
  qfid: string;
  fieldKey: string;
  session: Session | null;
  /** Set once the browser has received a new cookie, and with it another visit. */
  left?: true;
  /** Wrong codes, birthdays and SSNs, by the address, number or member that they were tried for. */
  wrong: Tries;
  /** What the app told about itself when somebody signed in or signed up. */
  device?: DeviceRecord;
  /** When messages were sent at the request of this browser. */
  sent: Record<Sent, number[]>;
  /** Codes that were sent at the request of this browser and can still be used, by address or phone number. */
  codes: Map<string, SentCode>;
}

/** The check of an identity document, with its result from the identity service. */
export interface Inquiry {
  id: string;
  outcome: 'created' | 'completed' | 'failed';
}

/** When something was tried or sent, by what it was. */
export type Tries = Map<string, number[]>;

export interface Session {
  id: string;
  /** The private id of the member who signed in. */
  member: string;
  /** null for members who stay signed in. */
  length: number | null;
  endsAt: number | null;
  canExtend: boolean;
  /** When the member last proved who they are, with the password or an identity document; 0 after signing in. */
  provedAt: number;
  inquiry?: Inquiry;
  /** The private id of the member whose account they are looking at; missing before the first call about an account. */
  viewed?: string;
}

/** A code that was mailed or texted. */
export interface SentCode {
  code: string;
  until: number;
}

/** How codes are sent. */
export type Sent = 'mail' | 'text';

export interface Message {
  kind: Sent | 'push';
  to: string;
  text: string;
  link?: string;
  /** In the sample's own time. */
  at: number;
}

export type TicketStep = 'email' | 'phone' | 'identity';

/**
 * The recovery of an account by somebody who can't sign in. What they have proved is recorded here, never by the
 * client.
 */
export interface Ticket {
  /** The address as it was typed. There may be no member with it. */
  email: string;
  /** The private id of the member whose account is recovered; null if there is none. */
  member: string | null;
  /** Sent in the mailed link. Only people who can read that mail, or have typed its code, know it. */
  token: string;
  /** A new phone number that hasn't been confirmed with a texted code yet. */
  phone?: string;
  inquiry?: Inquiry;
  passed: TicketStep[];
  wrong: number;
  until: number;
}

/** The answer to a request with a `requestId`, in case the request is repeated. */
export interface Answered {
  body: unknown;
  /** The visit that the browser continued with, because signing in begins a new one. */
  visit: string;
  until: number;
}

/** Contains only plain data and maps, so that `textOfState` can write it and `stateOfText` can read it again. */
export interface State {
  /** All browsers so far. A reset keeps them, and the members in them stay signed in. */
  visits: Map<string, Visit>;
  members: Member[];
  /** By person (for visitors: by visit), account, call and `requestId`. */
  answered: Map<string, Answered>;
  /** The wrong codes, identities and passwords of all visits together. */
  wrong: Tries;
  /** When codes were sent, by address or number. */
  codesSent: Tries;
  /** Email addresses to confirm and the private ids of their members, by the key in the link that was mailed. */
  emailKeys: Map<string, { email: string; member: string }>;
  /** The newest first. */
  outbox: Message[];
  /** Recoveries under way, by visit. */
  tickets: Map<string, Ticket>;
  /** By private id: the days from which wrong answers to the credit bureau no longer count. */
  wrongForBureau: Record<string, string[]>;
  /** All e-mail addresses that were ever entered. Their positions are their ids. */
  addresses: string[];
  /** Numbers that don't take our texts. */
  optedOut: string[];
  /** Whether a page helped, by its id and the visit. */
  helpful: Record<string, boolean>;
  community: Community;
}

export function seedMember({ plan = 'QUILLFIN_BASIC', ...person }: Person & Partial<BillingSeed>): Member {
  const identity = seedIdentity(person);
  const member = {
    ...person,
    ...seedMoney(person, seedDebts(person, seedReport(person, identity.monitored))),
    ...identity,
    ...seedLoanSearch(),
    ...seedQuillmark({ ...person, plan }),
    ...seedDashboards({ ...person, plan }),
    ...seedCreditBuilder(person),
    ...seedCalculators(),
    ...seedNews(person),
    ...seedProgramme(),
    ...seedRatings(person),
    ...seedSettings(person),
    playedUntil: dayFromNow(0),
    changes: 0,
  };
  if (person.newMerchant) tellOfMerchant(member);
  const billing = person.billing ?? seedBilling(member, plan);
  // Only members with a paid plan can lock their report.
  return { ...member, billing, ...(!billing.plan && { lock: 'unlocked' }) };
}

/** The counters and codes of a new visit. */
export const untried = (): Pick<Visit, 'wrong' | 'sent' | 'codes'> => ({
  wrong: new Map(),
  sent: { mail: [], text: [] },
  codes: new Map(),
});

/** What the service holds before anybody has done anything. */
export const seed = (): Omit<State, 'visits'> => ({
  members: people().map(seedMember),
  answered: new Map(),
  wrong: new Map(),
  codesSent: new Map(),
  emailKeys: new Map(),
  outbox: [],
  tickets: new Map(),
  wrongForBureau: {},
  addresses: ['member@quill.test', 'maya@quill.test'],
  optedOut: ['2125550150'],
  helpful: {},
  community: seedCommunity(),
});

export const state: State = { visits: new Map(), ...seed() };

/** Maps are written as records with this one field. */
export const mapField = '$map';

export const textOfState = (value: Partial<State> = state): string =>
  JSON.stringify(value, (_, part: unknown) => (part instanceof Map ? { [mapField]: [...part] } : part));

export const stateOfText = (text: string): Partial<State> =>
  JSON.parse(text, (_, part) => (Array.isArray(part?.[mapField]) ? new Map(part[mapField]) : part));
