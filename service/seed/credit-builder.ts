import type { BillKind } from '../../contract/credit-builder.ts';
import { dateOf } from '../../contract/days.ts';
import { dayFromNow, monthsBefore } from '../core/clock.ts';
import type { Holder, StoredCreditAccount } from '../records/money-records.ts';
import type { AccountSeed } from './people.ts';
import type { QuillmarkSeed } from './quillmark.ts';

export interface StoredBill {
  id: string;
  merchant: string;
  kind: BillKind;
  state: 'enabled' | 'pending' | 'on_hold' | 'previous';
  /** The day on which the member added it. */
  asked?: string;
  /** The days on which the reporting began and ended, the newest first. It can be enabled again and again. */
  periods: { since: string; until?: string }[];
  /** The days of payments that the bureau keeps: those in the last report, and those from accounts that are gone. */
  reported?: string[];
  status?: string;
  tip?: string;
}

export interface CreditBuilderSeed {
  creditBuilder: {
    opening: { infoConfirmed: boolean; userAgreedToTerms: boolean; kycAmlFlagged: boolean; financialAccountId: string };
    account: StoredCreditAccount | null;
    closed: StoredCreditAccount[];
    consented: boolean;
    bills: StoredBill[];
  };
}

export const notBegun = {
  infoConfirmed: false,
  userAgreedToTerms: false,
  kycAmlFlagged: false,
  financialAccountId: '',
};
export const startingLimit = 50_000;

/** Only the first member has a credit account. Its latest statement was closed ten days before today. */
export function seedCreditBuilder({ email, privateId }: AccountSeed): CreditBuilderSeed {
  if (!email.startsWith('member'))
    return { creditBuilder: { opening: notBegun, account: null, closed: [], consented: false, bills: [] } };
  const payer = `b${privateId}-checking`;
  return {
    creditBuilder: {
      opening: { infoConfirmed: true, userAgreedToTerms: true, kycAmlFlagged: false, financialAccountId: payer },
      account: current(payer),
      closed: [former(payer)],
      consented: true,
      bills: [
        {
          id: 'lakeline-power',
          merchant: 'Lakeline Power',
          kind: 'POWER',
          state: 'enabled',
          periods: [{ since: monthsBefore(7) }],
        },
        {
          id: 'albany-water',
          merchant: 'Albany Water',
          kind: 'WATER',
          state: 'enabled',
          periods: [{ since: monthsBefore(5) }],
        },
      ],
    },
  };
}

/** The day this many months and days after the account was opened. */
const after = (openedOn: string, months: number, days: number): string => {
  const day = new Date(monthsBefore(-months, openedOn));
  day.setUTCDate(day.getUTCDate() + days);
  return day.toISOString().slice(0, 10);
};

function current(payer: string): StoredCreditAccount {
  const openedOn = monthsBefore(7, dayFromNow(-10));
  const on = (months: number, days: number): string => after(openedOn, months, days);
  return {
    publicId: 'qca-20871',
    openedOn,
    closedOn: null,
    limit: startingLimit,
    payer,
    autopay: { on: true, day: Math.min(28, dateOf(dayFromNow(6))), amountType: 'AMOUNT_DUE' },
    purchases: [
      { id: 'c1', day: on(0, 5), cents: 1_200, product: 'budget-workbook', name: 'Budget Workbook' },
      { id: 'c2', day: on(3, 8), cents: 950, product: 'quiet-kitchen', name: 'The Quiet Kitchen' },
      { id: 'c3', day: on(6, 11), cents: 2_900, product: 'credit-basics', name: 'Credit Basics, a Course' },
      { id: 'c4', day: on(7, 4), cents: 1_299, product: 'evening-walks', name: 'Evening Walks' },
    ],
    payments: [
      { id: 'p1', day: on(1, 16), cents: 1_200, auto: true },
      { id: 'p2', day: on(4, 14), cents: 950, failed: true },
      { id: 'p3', day: on(4, 16), cents: 950 },
    ],
  };
}

function former(payer: string): StoredCreditAccount {
  const openedOn = monthsBefore(30);
  return {
    publicId: 'qca-11302',
    openedOn,
    closedOn: monthsBefore(19),
    limit: startingLimit,
    payer,
    autopay: { on: false, day: 1, amountType: 'AMOUNT_DUE' },
    purchases: [{ id: 'f1', day: after(openedOn, 2, 3), cents: 1_800, product: '', name: 'Letters on Money' }],
    payments: [{ id: 'g1', day: after(openedOn, 3, 9), cents: 1_800 }],
  };
}

export const creditBuilderVariants = {
  /** Bills of the first member are being reviewed or are on hold, and nobody passes the identity review. */
  review: ({ members }: { members: CreditBuilderSeed[] }): void => {
    const refused = { ...notBegun, infoConfirmed: true, userAgreedToTerms: true, kycAmlFlagged: true };
    for (const { creditBuilder } of members) if (!creditBuilder.account) creditBuilder.opening = { ...refused };
    members[0]?.creditBuilder.bills.push(
      {
        id: 'clearline-fiber',
        merchant: 'Clearline Fiber',
        kind: 'TELCO',
        state: 'pending',
        asked: dayFromNow(0),
        periods: [],
      },
      {
        id: 'greenleaf-market',
        merchant: 'Greenleaf Market',
        kind: 'GAS',
        state: 'pending',
        asked: dayFromNow(-5),
        periods: [],
      },
    );
  },
  /** All members rent their home. */
  renter: ({ members }: { members: (Holder & QuillmarkSeed)[] }): void => {
    for (const { report, quillmark } of members) {
      delete report.accounts.tradelines.opened.home;
      quillmark.ownHome = false;
    }
  },
};
