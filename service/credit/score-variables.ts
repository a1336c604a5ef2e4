import type { LoanGroup } from '../../contract/report.ts';
import type { ScoreUnit } from '../../contract/score-changes.ts';
import { dayIn, showDay } from '../core/clock.ts';
import { monthsBetween } from '../../contract/days.ts';
import { closedLoans, limitOf, nameOf, openLoans, reportedBalance } from '../figures/account.ts';
import type { Member } from '../state.ts';
import type { Account } from '../records/money-records.ts';

/** An account or an entry in the credit report that contributes to a variable. */
export interface Part {
  id?: string;
  name: string;
  note: string;
  value: number;
  /** The whole that the value is a part of, such as the card's limit for a balance. */
  of?: number;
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
  value: (parts: Part[]) => number | null;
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
const isMedical = ({ collectionCreditType }: Account): boolean => collectionCreditType === 'Medical';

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
  accountsAt(member, day, isLoan).map((account) => partOf(account, monthsBetween(isoOf(account.dateOpened), day)));

/** After this many months, a late payment leaves the report. */
const lateFor = 84;

/** The late payments of all accounts, also of closed ones: one part for each month that was reported as late. */
const latePayments = (member: Member, day: string): Part[] =>
  reportedAt(member, day, isLoan).flatMap((account) =>
    [...account.payStatusHistory].flatMap((sign, ago) => {
      const month = monthsBetween(day, account.payStatusStartDate) - ago;
      // A month's payment is reported in the month after it.
      if (!/[1-6]/.test(sign) || month >= 0 || month < -lateFor) return [];
      const late = new Date(`${day.slice(0, 7)}-01T12:00`);
      late.setMonth(late.getMonth() + month);
      const name = late.toLocaleDateString('en-US', { month: 'long', year: 'numeric' });
      return { ...partOf(account, 1), note: `${name}, ${Number(sign) * 30} days late` };
    }),
  );

// From parts to a value

const sum = (parts: Part[], of: (part: Part) => number): number => parts.reduce((total, part) => total + of(part), 0);
const total = (parts: Part[]): number => sum(parts, ({ value }) => value);
/** Rounds the total only, not each part, so that it is the same on all pages. */
const debt = (parts: Part[]): number => Math.round(total(parts));
const counted = (parts: Part[]): number => parts.length;
const oldest = (parts: Part[]): number | null => (parts.length ? Math.max(...parts.map(({ value }) => value)) : null);
const average = (parts: Part[]): number | null => (parts.length ? Math.round(total(parts) / parts.length) : null);

function share(parts: Part[]): number | null {
  const limits = sum(parts, ({ of = 0 }) => of);
  return limits ? Math.round((total(parts) / limits) * 100) / 100 : null;
}

/** The variables that are compared between two reports. Those with the most influence on the score come first. */
export const variables: Record<string, Variable> = {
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
  },
  total_card_balance: {
    label: 'Total Credit Card Balance',
    uom: 'money',
    better: 'less',
    group: 'CreditUtilization',
    tip: 'What you owe on all cards and credit lines together.',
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
    tip: 'How many lenders asked for your report because you applied for credit.',
    title: 'What is an inquiry?',
    description:
      'When you apply for credit, the lender asks for your report. Each inquiry costs a few points for some months and leaves your report after two years. Several for the same kind of loan within two weeks count as one. Looking at your own report costs nothing.',
    parts: ({ report }, day) =>
      report.inquiries
        .filter(({ date, removedBy }) => date <= day && removedBy > day)
        .map(({ name, date, type }) => ({ name, note: `${type}, ${showDay(date)}`, value: 1 })),
    value: counted,
  },
  no_of_public_records: {
    label: 'No. of Public Records',
    uom: 'count',
    better: 'less',
    group: 'PublicRecords',
    tip: 'Bankruptcies and judgments that courts have filed.',
    title: 'What is a public record?',
    description: 'Courts file bankruptcies and judgments. They weigh heavily, and stay for seven to ten years.',
    parts: ({ report }, day) =>
      report.publicRecords
        .filter(({ dateFiledDisplay }) => isoOf(dateFiledDisplay) <= day)
        .map(({ courtName, classification }) => ({ name: courtName, note: classification, value: 1 })),
    value: counted,
  },
};
