import { existsSync, readFileSync, writeFileSync } from 'node:fs';
import { type DashboardSeed, seedDashboards } from './seed/dashboards.ts';
import { type MoneySeed, seedMoney } from './seed/money.ts';
import { moneyVariants } from './seed/money-variants.ts';
import { type AccountSeed, people } from './seed/people.ts';
import { type QuillmarkSeed, seedQuillmark } from './seed/quillmark.ts';
import { type ReportSeed, seedReport } from './seed/report.ts';

/** All that the service knows of one member. Each area adds its own part. */
// One line each.
// prettier-ignore
export type Member = AccountSeed
  & DashboardSeed
  & MoneySeed
  & QuillmarkSeed
  & ReportSeed;

/** One browser. It exists before anybody signs in, and holds at most one session. */
export interface Visit {
  id: string;
  qfid: string;
  fieldKey: string;
  session: Session | null;
}

export interface Session {
  id: string;
  /** Who signed in, by private id. */
  member: string;
  /** null for members who stay signed in. */
  length: number | null;
  endsAt: number | null;
  canExtend: boolean;
}

/** Plain data: it can be written to a file and read again. */
export interface State {
  /** The browsers that came by. A reset leaves them, and who is signed in. */
  visits: Record<string, Visit>;
  members: Member[];
  /** What was answered to each `requestId`. */
  answered: Record<string, unknown>;
}

const seedMember = (person: AccountSeed): Member => ({
  ...person,
  ...seedMoney(person, seedReport(person)),
  ...seedQuillmark(person),
  ...seedDashboards(person),
});

const seed = (): Omit<State, 'visits'> => ({
  members: people().map(seedMember),
  answered: {},
});

/** Each one changes the seeded state; several are applied in the order given. */
const variants = {
  /** The member's plan is the free one. */
  basic: ({ members }: State): void => members.forEach(({ signon }) => (signon.userPlan = 'QUILLFIN_BASIC')),
  ...moneyVariants,
};
export type Variant = keyof typeof variants;

export const state: State = { visits: {}, ...seed() };

export function reset(names: readonly Variant[] = []): void {
  Object.assign(state, seed());
  for (const name of names) variants[name](state);
}

/** Takes the state from a file, if there is one, and writes it back when the service ends. */
export function keep(file: string): void {
  if (existsSync(file)) Object.assign(state, JSON.parse(readFileSync(file, 'utf8')));
  process.once('exit', () => writeFileSync(file, JSON.stringify(state)));
  for (const signal of ['SIGINT', 'SIGTERM'] as const) process.once(signal, () => process.exit());
}
