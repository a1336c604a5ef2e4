import { isRevolving } from '../../contract/account.ts';
import type { LoanGroup } from '../../contract/report.ts';
import type { scoreVariables, ScoreUnit } from '../../contract/score-changes.ts';
import { sum } from '../core/cents.ts';
import { dayIn, showDay } from '../core/clock.ts';
import { monthsBetween, monthsPassed, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { limitUse } from '../../contract/score.ts';
import { publicRecordsOn } from '../figures/credit.ts';
import { closedLoans, limitOf, nameOf, openLoans } from '../figures/account.ts';
import { reportedBalance } from '../figures/balances.ts';
import type { Member } from '../state.ts';
import type { Account } from '../records/money-records.ts';
import { reportedBills } from './reported-bills.ts';

/** An account or an entry in the credit report that contributes to a variable. */
export interface Part {
  id?: string;
  name: string;
  note: string;
  /** What it adds to the value of the variable. If they are only counted, this is how much it weighs in the score. */
  value: number;
  /** The whole that the value is a part of, such as the card's limit for a balance. */
  of?: number;
  /** A card that is closed has no limit anymore, but still its debt. */
  closed?: boolean;
  /** A loan is closed once it is paid off. Cards and credit lines go on. */
  ends?: boolean;
  /** Our own credit account is there to help, so its age doesn't count for the score. */
  own?: boolean;
}

export interface Variable {
  label: string;
  uom: ScoreUnit;
  /** Whether a higher or a lower value is better for the score. Missing if it depends. */
  better?: 'more' | 'less';
  group: string;
  tip: string;
  title: string;
  description: string;
  parts: (member: Member, day: string) => Part[];
  /** undefined if a report has nothing to compare. */
  value: (parts: Part[]) => number | null | undefined;
  /** What it adds to the score. Missing if it has no influence of its own. */
  points?: (parts: Part[]) => number;
}

// The accounts on an earlier day

/** A date as "YYYY-MM-DD". Open accounts have no closing date and get "9999", which is later than any other. */
const isoOf = (text: string): string => (text ? dayIn(text) : '9999');

/** Also the accounts that were closed by then. */
const reportedAt = (member: Member, day: string, includes: (group: LoanGroup) => boolean): Account[] =>
  [...openLoans(member), ...closedLoans(member)].filter(
    ({ Key, dateOpened }) => includes(Key as LoanGroup) && isoOf(dateOpened) <= day,
  );

const accountsAt = (member: Member, day: string, includes: (group: LoanGroup) => boolean): Account[] =>
  reportedAt(member, day, includes).filter(({ dateClosed }) => isoOf(dateClosed) > day);

const isCard = (group: LoanGroup): boolean => ['credit-card', 'loc', 'revolv'].includes(group);
const isLoan = (group: LoanGroup): boolean => group !== 'collections';
const isCollection = (group: LoanGroup): boolean => group === 'collections';
/** Medical collections don't lower the score. */
export const isMedical = ({ collectionCreditType }: Account): boolean => collectionCreditType === 'Medical';

const partOf = (record: Account, value: number, of?: number): Part => ({
  id: record.tradeLineLogicalId,
  name: nameOf(record),
  note: `${record.qfAccountType}, opened ${record.dateOpened}`,
  value,
  of,
});

/** The reported balance of an account on a day, in dollars. */
const owed = (member: Member, record: Account, day: string): number => reportedBalance(member, record, day) / 100;

const balances = (member: Member, day: string, includes: (group: LoanGroup) => boolean): Part[] =>
  accountsAt(member, day, includes).map((account) =>
    partOf(account, owed(member, account, day), limitOf(account) / 100),
  );

const ages = (member: Member, day: string): Part[] =>
  accountsAt(member, day, isLoan).map((account) => ({
    ...partOf(account, monthsPassed(isoOf(account.dateOpened), day)),
    own: account.isCreditBuilderReportAccount,
    ends: !isRevolving(account),
  }));

/** How many months before a day the lender's newest report is about. */
const newestMonth = ({ payStatusStartDate }: Account, day: string): number => monthsBetween(payStatusStartDate, day);

/** The months before a day that a lender has reported with one of these signs, the newest first. */
const monthsWith = (signs: RegExp, account: Account, day: string): { sign: string; ago: number }[] =>
  [...account.payStatusHistory.matchAll(signs)]
    .map(({ 0: sign, index }) => ({ sign, ago: newestMonth(account, day) + index }))
    .filter(({ ago }) => ago > 0);
const late = /[1-6]/g;
const inTime = /[^1-6]/g;

const format = new Intl.DateTimeFormat('en-US', { month: 'long', year: 'numeric', timeZone: 'UTC' });
const monthBefore = (day: string, months: number): string =>
  format.format(new Date(shiftMonths(startOfMonth(day), -months)));

/** After this many months, a late payment leaves the report. */
const lateFor = 84;

/** The late payments of all accounts, also of closed ones: one part for each month that was reported as late. */
const latePayments = (member: Member, day: string): Part[] =>
  reportedAt(member, day, isLoan).flatMap((account) =>
    monthsWith(late, account, day)
      .filter(({ ago }) => ago <= lateFor)
      .map(({ sign, ago }) => ({
        ...partOf(account, 1),
        note: `${monthBefore(day, ago)}, ${Number(sign) * 30} days late`,
      })),
  );

/** The accounts whose newest month was reported as late. */
const pastDue = (member: Member, day: string): Part[] =>
  accountsAt(member, day, isLoan)
    .filter((account) => monthsWith(late, account, day)[0]?.ago === Math.max(1, newestMonth(account, day)))
    .map((account) => partOf(account, 1));

/** After this many months without a late payment, further ones add nothing. */
const mostOnTime = 24;

const lastLate = (member: Member, day: string): Part[] =>
  reportedAt(member, day, isLoan)
    .flatMap((account) => {
      const [last] = monthsWith(late, account, day);
      return last ? { ...partOf(account, Math.min(last.ago, mostOnTime)), note: monthBefore(day, last.ago) } : [];
    })
    .sort((a, b) => a.value - b.value)
    .slice(0, 1);

/** Further payments of the same bill add nothing. */
export const mostReported = 6;

/** The months in which our own credit account was on time, counted back from a day, the oldest first. */
function onTime(account: Account, day: string): number[] {
  const known = monthsWith(inTime, account, day);
  const to_come = account.dateClosed || account.latePaymentStatus ? 0 : newestMonth(account, day) - 1;
  const ahead = Array.from({ length: Math.max(0, to_come) }, (_, i) => i + 1);
  return [...ahead, ...known.map(({ ago }) => ago)].reverse();
}

/** The payments that we report: those of bills, and those to our own credit account. */
const reportedPayments = (member: Member, day: string): Part[] => [
  ...reportedBills(member, day).flatMap(({ bill: { merchant: name, kind }, days }) =>
    days.slice(0, mostReported).map((paid) => ({ name, note: showDay(paid), value: kind === 'RENT' ? 2 : 1 })),
  ),
  ...reportedAt(member, day, isLoan)
    .filter((account) => account.isCreditBuilderReportAccount)
    .flatMap((account) =>
      onTime(account, day)
        .slice(0, mostReported)
        .map((ago) => ({ ...partOf(account, 1), note: monthBefore(day, ago) })),
    ),
];

/** For this many months, an inquiry lowers the score. It stays on the report for longer. */
export const inquiryFor = 12;

// From parts to a value

const total = (parts: Part[]): number => sum(parts, ({ value }) => value);
/** Rounds the total only, not each part, so that it is the same on all pages. */
const debt = (parts: Part[]): number => Math.round(total(parts));
const monthsOnTime = ([last]: Part[]): number => last?.value ?? mostOnTime;
const counted = (parts: Part[]): number => parts.length;
const oldest = (parts: Part[]): number | null => (parts.length ? Math.max(...parts.map(({ value }) => value)) : null);
/** Only full months count, as on the page with the credit analysis. */
const average = (parts: Part[]): number | null => (parts.length ? Math.floor(total(parts) / parts.length) : null);

function share(parts: Part[]): number | null {
  const used = limitUse(parts.map(({ value: balance, of: limit = 0, closed }) => ({ balance, limit, closed })));
  return used === null ? null : Math.round(used) / 100;
}

/** The variables that are compared between two reports. */
export const variables: Record<(typeof scoreVariables)[number], Variable> = {
  no_of_late_payments: {
    label: 'No. of Late Payments',
    uom: 'count',
    better: 'less',
    group: 'Delinquency',
    tip: 'Payments that lenders reported as at least 30 days late.',
    title: 'Why do late payments matter?',
    description:
      'Whether you pay on time weighs more than anything else. A payment counts as late once it is 30 days overdue, and it stays on your report for seven years. It weighs less with each month that follows without another one, so the best thing you can do now is to pay at least the minimum, always, and automatically where you can. After a missed payment, pay it on top of the next one. Otherwise you stay one payment behind, and every month is reported as late.',
    parts: latePayments,
    value: counted,
    // A further late payment weighs less than the first.
    points: (parts) => -10 * Math.sqrt(parts.length),
  },
  no_of_accounts_past_due: {
    label: 'No. of Accounts Past Due',
    uom: 'count',
    better: 'less',
    group: 'Delinquency',
    tip: 'Accounts whose newest payment was reported as late.',
    title: 'What does an account that is past due cost you?',
    description:
      'As long as a payment is missing, the lender reports you as late every month, and your score can’t recover. Pay what is past due on top of the next payment, and your score rises with the next report.',
    parts: pastDue,
    value: counted,
    points: ({ length }) => (length ? -14 - 8 * length : 0),
  },
  credit_utilization: {
    label: 'Credit Card Utilization',
    uom: 'pct',
    better: 'less',
    group: 'CreditUtilization',
    tip: 'How much of the limits of your cards and credit lines is in use.',
    title: 'What is credit utilization?',
    description:
      'Utilization is what you owe on your cards, divided by what you could owe. Lenders see a high share as a sign that money is short. Below 30% is good, below 10% is best. It has no memory: once you pay your balance down, or your limit goes up, your score follows with the next report.',
    parts: (member, day) => balances(member, day, isCard),
    value: share,
    points: (parts) => -120 * (share(parts) ?? 0),
  },
  total_card_balance: {
    label: 'Total Credit Card Balance',
    uom: 'money',
    better: 'less',
    group: 'CreditUtilization',
    tip: 'What is owed on all cards and credit lines in your report together.',
    title: 'Which balance does the bureau see?',
    description:
      'Most lenders report the balance of your statement, even if you pay all of it a few days later. If you want a lower one to be reported, pay before the statement closes.',
    parts: (member, day) => balances(member, day, isCard),
    value: debt,
  },
  no_of_collections: {
    label: 'No. of Collections',
    uom: 'count',
    better: 'less',
    group: 'CollectionAccounts',
    tip: 'Debts that were handed over to a collector, other than medical ones.',
    title: 'What is a collection account?',
    description:
      'When a bill stays unpaid for months, its owner may hand it over to a collector. A collection stays on your report for seven years. Newer scores leave it out once it is paid.',
    parts: (member, day) =>
      accountsAt(member, day, isCollection)
        .filter((account) => !isMedical(account))
        .map((account) => partOf(account, 1)),
    value: counted,
    points: ({ length }) => -25 * length,
  },
  months_since_late_payment: {
    label: 'Time Since Last Late Payment',
    uom: 'months',
    better: 'more',
    group: 'Delinquency',
    tip: 'It counts for up to two years.',
    title: 'How does your score recover from a late payment?',
    description:
      'With every month in which you pay everything on time, a late payment weighs less. After two years, it hardly matters when it was.',
    parts: lastLate,
    value: ([last]) => last?.value,
    points: monthsOnTime,
  },
  no_of_reported_payments: {
    label: 'No. of Reported Payments',
    uom: 'count',
    better: 'more',
    group: 'ResponsibleAccounts',
    tip: 'Payments of your bills and to Credit Builder that we report to the bureau, up to six for each.',
    title: 'What do reported payments do?',
    description:
      'Rent, phone and utilities usually don’t appear on a credit report. We can report these payments, so that they show how reliably you pay. The first six payments of each bill help your score, and those of your rent help twice as much.',
    parts: reportedPayments,
    value: counted,
    points: total,
  },
  medical_debt: {
    label: 'Medical Debt',
    uom: 'money',
    group: 'CollectionAccounts',
    tip: 'Medical bills in collections. Newer scores leave them out.',
    title: 'Does medical debt count?',
    description: 'Newer scores leave medical collections out. Some lenders still look at them.',
    parts: (member, day) =>
      accountsAt(member, day, isCollection)
        .filter(isMedical)
        .map((account) => partOf(account, owed(member, account, day))),
    value: debt,
  },
  average_account_age: {
    label: 'Average Account Age',
    uom: 'months',
    better: 'more',
    group: 'AccountAge',
    tip: 'How long your open accounts have existed, on average.',
    title: 'Why does the age of accounts matter?',
    description:
      'The longer you have had credit, the more there is to judge you by. Each new account lowers the average, and time raises it again. Keep your old accounts open if they cost nothing.',
    parts: ages,
    value: average,
    points: (parts) => 0.4 * (average(parts.filter(({ own }) => !own)) ?? 0),
  },
  oldest_account_age: {
    label: 'Age of Oldest Account',
    uom: 'months',
    better: 'more',
    group: 'AccountAge',
    tip: 'How long your oldest open account has existed.',
    title: 'What does your oldest account say?',
    description: 'It shows how long you have had credit. Closing it makes your history look shorter than it is.',
    parts: ages,
    value: oldest,
  },
  no_of_open_accounts: {
    label: 'No. of Open Accounts',
    uom: 'count',
    group: 'ResponsibleAccounts',
    tip: 'Cards and loans that are open.',
    title: 'How many accounts are good?',
    description:
      'There is no right number. A few accounts of different kinds that are paid on time help your score. Several new ones within a short time hurt it.',
    parts: (member, day) => accountsAt(member, day, isLoan).map((account) => partOf(account, 1)),
    value: counted,
  },
  no_of_inquiries: {
    label: 'No. of Inquiries',
    uom: 'count',
    better: 'less',
    group: 'Inquiries',
    tip: 'How many lenders asked for your report in the last year because you applied for credit.',
    title: 'What is an inquiry?',
    description:
      'When you apply for credit, the lender asks for your report. Each inquiry costs a few points for a year and leaves your report after two years. Several for the same kind of loan within two weeks count as one. Looking at your own report costs nothing.',
    parts: ({ report }, day) =>
      report.inquiries
        .filter(({ date }) => date <= day && monthsPassed(date, day) < inquiryFor)
        .map(({ id, name, date, type }) => ({ id, name, note: `${type}, ${showDay(date)}`, value: 1 })),
    value: counted,
    points: ({ length }) => -4 * length,
  },
  no_of_public_records: {
    label: 'No. of Public Records',
    uom: 'count',
    better: 'less',
    group: 'PublicRecords',
    tip: 'Bankruptcies and judgments that courts have filed.',
    title: 'What is a public record?',
    description: 'Courts file bankruptcies and judgments. They weigh heavily, and stay for seven to ten years.',
    parts: (member, day) =>
      publicRecordsOn(member, day).map(({ courtName, classification }) => ({
        name: courtName,
        note: classification,
        value: 1,
      })),
    value: counted,
    points: ({ length }) => -30 * length,
  },
};

/** The parts of all variables. */
export type Rows = Record<keyof typeof variables, Part[]>;

/** The variables of the report of a day. For a later day, everything goes on as it is. */
export const rowsOn = (member: Member, day: string): Rows =>
  Object.fromEntries(Object.entries(variables).map(([key, { parts }]) => [key, parts(member, day)])) as Rows;

/** The points that one variable of a report adds to the score. */
export const pointsOf = (key: keyof Rows, rows: Rows): number => variables[key].points?.(rows[key]) ?? 0;

/** The points that all variables of a report add to the score together. */
export const worth = (rows: Rows): number => sum(Object.keys(rows) as (keyof Rows)[], (key) => pointsOf(key, rows));
