import type { CategoryRecord } from '../../contract/categories.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, monthFromNow } from '../core/clock.ts';
import { roles } from '../records/money-categories.ts';
import { transaction } from '../records/money-transaction.ts';

/** The accounts that the member uses every day, by the names in the rows below. */
export type AccountIds = Record<
  'checking' | 'savings' | 'cash' | 'brokerage' | 'retirement' | 'harbor' | 'northstar',
  string
> &
  Record<string, string>;

export interface Row {
  day: number;
  name: string;
  category: string;
  /** Missing for the payment of a card's bill, which equals what the card was used for. */
  cents?: number;
  from?: keyof AccountIds;
  to?: keyof AccountIds;
  more?: Partial<TransactionRecord>;
}

export const row = (
  day: number,
  name: string,
  category: string,
  cents?: number,
  from: keyof AccountIds = 'harbor',
  to?: keyof AccountIds,
  more?: Partial<TransactionRecord>,
): Row => ({ day, name, category, cents, from, to, more });

export const must: Partial<TransactionRecord> = { priority: 'MUST_HAVE' };
export const bill: Partial<TransactionRecord> = { ...must, subscription: true, subscriptionFrequency: 'MONTHLY' };
export const earned: Partial<TransactionRecord> = {
  income: true,
  subscription: true,
  subscriptionFrequency: 'TWICE_A_MONTH',
};
const byHand: Partial<TransactionRecord> = { userCreated: true };

/**
 * A month of the member's life, the newest transaction of a day first. Up to the 21st, the spending adds up to
 * $1,842.16.
 */
export const usual: Row[] = [
  row(1, 'Greenleaf Market', 'Groceries', 6_418, 'checking', undefined, must),
  row(2, 'Harbor Coffee', 'Restaurants', 760),
  row(2, 'Cash withdrawal', 'Transfers', 4_000, 'checking', 'cash'),
  row(3, 'Beacon Home Lending', 'Mortgage', 98_000, 'checking', 'Beacon Home Lending', bill),
  row(3, 'Metro Transit', 'Transportation', 275),
  row(4, 'Saffron Kitchen', 'Restaurants', 4_280),
  row(5, 'Fieldstone Studio', 'Paycheck', 242_500, 'checking', undefined, earned),
  row(5, 'Farmers Market', 'Groceries', 2_650, 'cash', undefined, byHand),
  row(6, 'Fuelway', 'Gas', 3_410, 'harbor', undefined, must),
  row(6, 'Harbor Rewards Card', 'Credit Card Payments', undefined, 'checking', 'harbor'),
  row(7, 'Harbor Coffee', 'Restaurants', 840),
  // She pays her brother's rent, and he pays her back. So she ignores this transaction.
  row(8, 'Riverside Apartments', 'Home', 128_000, 'checking', undefined, { ignored: true }),
  row(8, 'Greenleaf Market', 'Groceries', 7_136, 'checking', undefined, must),
  row(9, 'Lakeline Power', 'Electricity', 11_842, 'checking', undefined, bill),
  row(9, 'Noodle House Nine', 'Restaurants', 2_735),
  row(10, 'Northstar Cash Card', 'Credit Card Payments', undefined, 'checking', 'northstar'),
  row(11, 'Metro Transit', 'Transportation', 275),
  row(12, 'Albany Water', 'Water', 4_120, 'checking', undefined, bill),
  row(12, 'Juniper Bakery', 'Restaurants', 1_350, 'cash', undefined, byHand),
  row(13, 'Trattoria Lucia', 'Restaurants', 6_890, 'harbor', undefined, { labels: ['Date night'] }),
  row(14, 'Corner Pantry', 'Groceries', 3_894, 'northstar'),
  row(15, 'Clearline Fiber', 'Internet & Phone', 6_800, 'checking', undefined, { ...bill, labels: ['Work', 'Taxes'] }),
  row(16, 'Tidewater Brokerage', 'Transfers', 40_000, 'checking', 'brokerage'),
  row(16, 'Harbor Coffee', 'Restaurants', 840, 'harbor', undefined, { labels: ['Work'] }),
  row(17, 'Metro Transit', 'Transportation', 275),
  row(18, 'Greenleaf Market', 'Groceries', 7_222, 'checking', undefined, must),
  row(18, 'Taqueria Sol', 'Restaurants', 3_057),
  row(19, 'Parkwell Garage', 'Parking', 650),
  row(20, 'Fieldstone Studio', 'Paycheck', 242_500, 'checking', undefined, earned),
  row(20, 'Monthly savings', 'Transfers', 15_000, 'checking', 'savings', { goalId: 1, isAddToGoal: true }),
  row(20, 'Lumen Cinema', 'Entertainment', 3_150),
  row(21, 'Harbor Coffee', 'Restaurants', 840),
  row(21, 'Greenleaf Market', 'Groceries', 6_232, 'checking', undefined, must),
  row(21, 'Metro Transit', 'Transportation', 275),
  row(23, 'Northway Auto Finance', 'Debt Payments', 31_200, 'checking', 'Northway Auto Finance', bill),
  row(24, 'Willow Pharmacy', 'Pharmacy', 3_860, 'checking', undefined, must),
  row(25, 'Lantern Streaming', 'Streaming', 1_549, 'harbor', undefined, { ...bill, priority: 'NICE_TO_HAVE' }),
  row(26, 'Plume Music', 'Music', 1_099, 'harbor', undefined, { ...bill, priority: 'NICE_TO_HAVE' }),
  row(26, 'Meridian Student Loans', 'Debt Payments', 18_400, 'checking', 'Meridian Student Loans', bill),
  row(27, 'Greenleaf Market', 'Groceries', 6_124, 'checking', undefined, must),
  row(27, 'Orchard Outfitters', 'Clothing', 2_352, 'northstar'),
  row(28, 'Summit Personal Loan', 'Debt Payments', 12_600, 'checking', undefined, bill),
];

/** A part of the split transaction before it, whose id isn't known yet. */
const part: Partial<TransactionRecord> = { parentId: 'split' };
const refund: Partial<TransactionRecord> = { income: true, note: 'Canceled flight' };
const receipt = { url: '/media/private/receipt-coat.png', name: 'Receipt' };

/** What happened only once, by how many months ago. */
const once: Record<number, Row[]> = {
  1: [row(12, 'Alder & Wool', 'Clothing', 21_400, 'checking', undefined, { attachments: [receipt] })],
  2: [
    row(11, 'Tent 44', 'Uncategorized', 1_800, 'northstar', undefined, { suspicious: true }),
    row(17, 'Corner Warehouse', 'Groceries', 8_420, 'northstar', undefined, { isSplit: true }),
    row(17, 'Corner Warehouse', 'Groceries', 5_210, 'northstar', undefined, part),
    row(17, 'Corner Warehouse', 'Repairs', 3_210, 'northstar', undefined, part),
  ],
  3: [row(9, 'Elm Street Dental', 'Doctor', 14_500, 'checking', undefined, must)],
  5: [row(14, 'Skylark Air', 'Flights', 38_240, 'northstar', undefined, { labels: ['Vacation'] })],
  8: [row(9, 'Skylark Air', 'Flights', 18_600, 'northstar', undefined, refund)],
  9: [row(3, 'Skylark Air', 'Flights', 42_000, 'northstar', undefined, { labels: ['Vacation'] })],
};

/**
 * The two newest months are exactly as listed, so that today's figures never change. In older months, the amounts in
 * these categories vary.
 */
export const varied = /Groceries|Restaurants|Transportation|Gas|Entertainment|Pharmacy|Clothing/;
const invested = [40_000, 60_000];

/** Returns the same number for the same position every time. */
function random(place: number): number {
  let mixed = Math.imul(place + 1, 0x9e3779b1);
  mixed = Math.imul(mixed ^ (mixed >>> 15), 0x85ebca6b);
  return ((mixed ^ (mixed >>> 13)) >>> 0) / 2 ** 32;
}

function amountsOf(back: number): (Row & { cents: number })[] {
  const rows = [...usual, ...(once[back] ?? [])].map((entry, place) => {
    if (entry.to === 'brokerage') return { ...entry, cents: invested[back] ?? 80_000 };
    const factor = back > 1 && entry.cents && varied.test(entry.category) ? 0.75 + random(back * 100 + place) / 2 : 1;
    return {
      ...entry,
      cents:
        entry.cents && !entry.more?.parentId && !entry.more?.isSplit ? Math.round(entry.cents * factor) : entry.cents,
    };
  });
  const used = (card: keyof AccountIds) =>
    rows
      .filter(({ from, more }) => from === card && !more?.isSplit)
      .reduce((sum, { cents = 0, more }) => sum + (more?.income ? -cents : cents), 0);
  // She hasn't paid the whole newest bill of the Harbor card, so a part of it is left for the next month.
  const left = (card: keyof AccountIds) => (back === 0 && card === 'harbor' ? 21_400 : 0);
  return rows.map((entry) => ({
    ...entry,
    cents: entry.cents ?? Math.max(0, used(entry.to ?? '') - left(entry.to ?? '')),
  }));
}

/** The merchants whose purchases the member doesn't want to review. */
export const notReviewed = ['Metro Transit', 'Greenleaf Market'];

/** All transactions of the last months up to today, the newest first. */
export function seedTransactions(
  owner: string,
  months: number,
  accountIds: AccountIds,
  categories: CategoryRecord[],
): TransactionRecord[] {
  const groups = new Map(
    categories.flatMap((main) =>
      main.group.map((subcategory) => [subcategory.userCategoryName, { main, subcategory }]),
    ),
  );
  const today = dayFromNow(0);
  const made: TransactionRecord[] = [];
  for (let back = 0; back < months; back++) {
    const month = monthFromNow(-back).slice(0, 7);
    let parent = '';
    amountsOf(back).forEach((row, place) => {
      const day = `${month}-${String(row.day).padStart(2, '0')}`;
      if (day > today || !row.cents) return;
      const { main, subcategory } = groups.get(row.category) ?? {};
      if (!main || !subcategory) throw new Error(`No category "${row.category}"`);
      const id = `x${owner}-${back}-${place}`;
      if (row.more?.isSplit) parent = id;
      made.push(
        transaction(row.name, {
          id,
          // Keeps the order within the day, and is never later than now.
          transactionDatetime: `${day}T00:${String(59 - place).padStart(2, '0')}:00`,
          status: day === today && row.name === 'Metro Transit' ? 'pending' : 'posted',
          amount: row.cents / 100,
          merchantName: `${row.name.toUpperCase()} ALBANY NY`,
          userSubcategoryId: subcategory.userCategoryId,
          userSubcategoryName: subcategory.userCategoryName,
          qfDisplaySubcategoryId: subcategory.userCategoryId,
          userCategoryId: main.userCategoryId,
          userCategoryName: main.userCategoryName,
          ...(main.userCategoryId !== roles.transfer && !row.more?.income && { priority: 'NICE_TO_HAVE' }),
          accountId: accountIds[row.from ?? 'checking'] ?? '',
          ...(row.to && { accountIdTo: accountIds[row.to] }),
          ...row.more,
          ...(row.more?.parentId && { parentId: parent }),
        }),
      );
    });
  }
  const sorted = made.sort((a, b) => (a.transactionDatetime < b.transactionDatetime ? 1 : -1));
  // The newest posted purchases still need the member's review.
  for (const purchase of sorted
    .filter(({ status, income, accountIdTo }) => status === 'posted' && !income && !accountIdTo)
    .filter(({ qfDisplayMerchantName }) => !notReviewed.includes(qfDisplayMerchantName))
    .slice(0, 3))
    Object.assign(purchase, { needsConfirmation: true, userOpened: false });
  return sorted;
}
