import { bill, earned, must, row, type Row, usual } from '../seed/money-months.ts';
import { accountIdsOf } from '../seed/money.ts';

/** What the banks of a member report each month, and from which accounts. */
export interface BankMonth {
  accountIds: Record<string, string | undefined>;
  /** The rows of each day of a month. */
  days: Map<number, Row[]>;
  /** One of these happens each month. */
  rare: Row[];
}

/** Cash purchases, withdrawals and investments are up to the member, so they don't happen by themselves. */
const isByHand = ({ from, to }: Row): boolean => from === 'cash' || to === 'cash' || to === 'brokerage';

const loan = 'Summit Personal Loan';

const byDay = (rows: Row[]): BankMonth['days'] => Map.groupBy(rows, ({ day }) => day);

/** The month of the sample members, with purchases on the days on which the seeded months have none. */
const seeded = byDay([
  // The loan is known at the other bank, too.
  ...usual.filter((entry) => !isByHand(entry)).map((entry) => (entry.name === loan ? { ...entry, to: loan } : entry)),
  row(22, 'Juniper Bakery', 'Restaurants', 1_180),
  row(29, 'Greenleaf Market', 'Groceries', 5_875, 'checking', undefined, must),
  row(30, 'Parkwell Garage', 'Parking', 650),
  row(31, 'Noodle House Nine', 'Restaurants', 2_340),
]);

const seededRare = [
  row(17, 'Corner Warehouse', 'Groceries', 8_420, 'northstar'),
  row(9, 'Elm Street Dental', 'Doctor', 14_500, 'checking', undefined, must),
  row(12, 'Alder & Wool', 'Clothing', 18_900, 'northstar'),
  row(22, 'Pinewood Tires', 'Car Repairs', 24_600, 'checking', undefined, must),
  row(14, 'Skylark Air', 'Flights', 31_240, 'northstar'),
  row(19, 'Harbor Books', 'Books', 4_350),
  row(11, 'Tent 44', 'Entertainment', 3_600, 'northstar'),
];

/** The month of somebody who has just joined and whose first bank is this one. */
const ordinary = byDay([
  row(1, 'Maple Court Apartments', 'Home', 115_000, 'checking', undefined, bill),
  row(2, 'City Transit', 'Transportation', 740, 'checking'),
  row(3, 'Greenleaf Market', 'Groceries', 6_230, 'checking', undefined, must),
  row(5, 'Bellweather Foods', 'Paycheck', 184_000, 'checking', undefined, earned),
  row(6, 'Corner Bakery', 'Restaurants', 890, 'checking'),
  row(8, 'Lakeline Power', 'Electricity', 6_480, 'checking', undefined, bill),
  row(9, 'Noodle House Nine', 'Restaurants', 2_460, 'checking'),
  row(10, 'Greenleaf Market', 'Groceries', 7_015, 'checking', undefined, must),
  row(12, 'City Transit', 'Transportation', 740, 'checking'),
  row(13, 'Lumen Cinema', 'Entertainment', 1_900, 'checking'),
  row(15, 'Clearline Fiber', 'Internet & Phone', 5_500, 'checking', undefined, bill),
  row(16, 'Willow Pharmacy', 'Pharmacy', 1_875, 'checking', undefined, must),
  row(17, 'Greenleaf Market', 'Groceries', 6_640, 'checking', undefined, must),
  row(18, 'Corner Bakery', 'Restaurants', 640, 'checking'),
  row(20, 'Bellweather Foods', 'Paycheck', 184_000, 'checking', undefined, earned),
  row(21, 'Taqueria Sol', 'Restaurants', 2_180, 'checking'),
  row(22, 'City Transit', 'Transportation', 740, 'checking'),
  row(23, 'Lantern Streaming', 'Streaming', 1_549, 'checking', undefined, bill),
  row(24, 'Greenleaf Market', 'Groceries', 7_390, 'checking', undefined, must),
  row(26, 'Orchard Outfitters', 'Clothing', 4_200, 'checking'),
  row(28, loan, 'Debt Payments', 12_600, 'checking', loan, bill),
  row(28, 'Summit Bank', 'Interest', 115, 'savings', undefined, { income: true }),
  row(29, 'Corner Bakery', 'Restaurants', 760, 'checking'),
]);

const ordinaryRare = [
  row(14, 'Elm Street Dental', 'Doctor', 9_500, 'checking', undefined, must),
  row(11, 'Harbor Books', 'Books', 3_150, 'checking'),
  row(19, 'Corner Warehouse', 'Electronics', 12_900, 'checking'),
  row(25, 'Skylark Air', 'Flights', 21_400, 'checking'),
];

/** What a bank brings that isn't the member's first. */
const few = byDay([
  row(4, 'Corner Bakery', 'Restaurants', 640, 'checking'),
  row(12, 'City Transit', 'Transportation', 740, 'checking'),
  row(23, 'Corner Bakery', 'Restaurants', 890, 'checking'),
  row(28, 'Summit Bank', 'Interest', 115, 'savings', undefined, { income: true }),
]);

/** The banks that anybody can link. */
const linkable = { checking: 'b-lakeside-0', [loan]: 'b-lakeside-1', savings: 'b-summit-0' };

/** What happens to a member in a month: with the accounts of the sample, and with those that anybody can link. */
export function bankMonthsOf(privateId: string, isOwn: (id: string) => boolean): BankMonth[] {
  const accountIds = accountIdsOf(privateId);
  const is_first = !isOwn(accountIds.checking);
  return [
    { accountIds: is_first ? accountIds : { ...accountIds, [loan]: linkable[loan] }, days: seeded, rare: seededRare },
    { accountIds: linkable, days: is_first ? ordinary : few, rare: is_first ? ordinaryRare : [] },
  ];
}
