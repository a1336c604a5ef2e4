/**
 * Whatever way members let us know of their purchases, each of them counts once.
 *
 * Each walk invents what happens in a month, and somebody who types it, imports it from files and links the bank, in any
 * order. In the end, income, spending and the balance must be what has happened. If they aren't, the walk is repeated
 * with fewer purchases and habits, and the shortest way to the fault is printed.
 *
 *     node service/purchases.test.ts           the usual walks
 *     node service/purchases.test.ts 500       others: each number from there on is a walk of its own
 */
import { endOfMonth, shiftDays, shiftMonths } from '../contract/days.ts';
import { steps } from '../contract/periods.ts';
import type { TransactionRecord } from '../contract/transactions.ts';
import { addAccount, deleteTransactions, findAccount, match, unsync } from './accounts/linking.ts';
import { noise } from './accounts/stocks.ts';
import { upToDate } from './calls/up-to-date.ts';
import { sum } from './core/cents.ts';
import { setClock } from './core/clock.ts';
import { beginLink, endLink } from './days/bank.ts';
import { bankMonthsOf } from './days/months.ts';
import { reported } from './days/reported.ts';
import { accountId, isWorking } from './figures/account.ts';
import { balance } from './figures/balances.ts';
import { dayOf, income, spending, spent } from './figures/spending.ts';
import { askAs } from './handlers/ask-as.ts';
import './handlers/index.ts';
import { importFile } from './money/import.ts';
import { add, edit } from './money/intake.ts';
import { reset } from './sample/reset.ts';
import { seedBilling } from './seed/billing.ts';
import { cashId } from './seed/money.ts';
import { earned, row, type Row } from './seed/money-months.ts';
import { type Member, state } from './state.ts';

/**
 * The clock of each walk starts on this day and events come after it, so January 2027 is the first
 * month that can be checked in full.
 */
const [first, bank] = ['2026-12-25', 'b-lakeside-0'];

/** Many of them cost the same. */
const purchases = [
  ...Array.from({ length: 4 }, () => row(0, 'Quay Coffee', 'Coffee Shops', 480)),
  row(0, 'Juniper Bakery', 'Coffee Shops', 480),
  ...Array.from({ length: 2 }, () => row(0, 'Parkwell Garage', 'Parking', 650)),
  row(0, 'Harbor Books', 'Books', 2_000),
  row(0, 'Harbor Books', 'Books', 2_000, 'checking', undefined, { income: true }),
  row(0, 'Corner Warehouse', 'Electronics', 2_000),
  row(0, 'Elm Gym', 'Fitness', 2_000),
  row(0, 'Maple Court Apartments', 'Mortgage', 115_000),
  ...Array.from({ length: 2 }, () => row(0, 'Bellweather Foods', 'Paycheck', 184_000, 'checking', undefined, earned)),
];

/** What members do with their account, one after the other. */
const stories = [
  ['adds it'],
  ['adds it', 'deletes it and adds it again'],
  ['adds it', 'links its bank'],
  ['links its bank'],
  ['links its bank', 'loses the link'],
  ['links its bank', 'loses the link', 'links its bank'],
  ['links its bank', 'loses the link', 'stops syncing'],
  ['links its bank', 'loses the link', 'stops syncing', 'links its bank'],
  ['links its bank', 'leaves Premium'],
  ['links its bank', 'leaves Premium', 'has Premium again'],
  ['links its bank', 'leaves Premium', 'stops syncing'],
  ['links its bank', 'leaves Premium', 'stops syncing', 'links its bank'],
  ['links its bank', 'stops syncing'],
  ['links its bank', 'stops syncing', 'links its bank'],
  ['links its bank', 'stops syncing', 'deletes what the bank has sent'],
  ['links its bank', 'stops syncing', 'deletes what the bank has sent', 'links its bank'],
  ['links its bank', 'deletes it and adds it again'],
  ['links its bank', 'deletes it and adds it again', 'links its bank'],
] as const;
type Event = [day: string, what: (typeof stories)[number][number]];

const habits = {
  types: 'types purchases until the bank is linked',
  imports: 'imports files until the bank is linked',
  misplaces: 'imports them into the wrong account first, and deletes them there',
  goes_on: 'goes on with that afterwards',
  is_late: 'types some a day late',
  has_words: 'types some under other names',
  mistypes: 'types a wrong amount for some, and corrects it days later',
  is_quick: 'matches the account before the transactions arrive',
};
type Habit = keyof typeof habits;

/**
 * The number does more than name the walk: take also uses it to choose which purchases are late,
 * renamed or mistyped, so a shortened walk has to keep it.
 */
interface Walk {
  number: number;
  rows: Row[];
  habits: Habit[];
  events: Event[];
}

type Pick = <T>(list: readonly T[]) => T;

/**
 * Nothing here is truly random: each pick hashes the walk's number and a counter, so the same
 * number gives the same walk again. One pick more or less shifts all that come after it, and the
 * numbers then stand for other walks.
 */
function walkOf(number: number): Walk {
  let picked = 0;
  // Moves noise from -1 up to 1 onto the list's indexes: 0.5 in a list of three gives 0.75 * 3 =
  // 2.25, so index 2. A noise of exactly 1 would be past the end.
  const pick: Pick = (list) =>
    list[Math.floor(((noise(`${number} ${++picked}`) + 1) / 2) * list.length)] as (typeof list)[number];
  const upTo = (most: number): number[] => Array.from({ length: most }, (_, place) => place + 1);
  // At most 25, so that three days later is still the 28th, a day that each month has. Purchases
  // around the busy day make equal amounts fall close together, where they are hardest to tell
  // apart.
  const busy = pick(upTo(25));
  const rows = purchases
    .filter(() => pick([true, true, false]))
    .map((purchase) => ({
      ...purchase,
      from: 'checking' as const,
      day: pick([pick(upTo(28)), busy + pick([0, 1, 3])]),
    }));
  let day = first;
  // Moves on by at least one day, so no two events share a day. The loop in take relies on that,
  // as it looks up a single event for each day.
  const later = (most: number): string => (day = shiftDays(day, pick(upTo(most))));
  const story = pick(stories);
  const events: Event[] = [];
  // Gives some members an account of their own before the bank, so that linking has something to
  // match.
  if (story[0] === 'links its bank' && pick([true, false])) events.push([later(8), 'adds it']);
  for (const what of story) events.push([later(40), what]);
  const some = (Object.keys(habits) as Habit[]).filter(() => pick([true, false]));
  return { number, rows, events, habits: some };
}

function take({ number, rows, habits: some, events }: Walk): { is: string; should: string } {
  // Replaces the contents of the map and the list in place. Nothing is passed on from here, so
  // this counts on bankMonthsOf handing out the same objects when the bank's purchases are read
  // later.
  const { days, rare } = bankMonthsOf('', () => false)[1] ?? { days: new Map<number, Row[]>(), rare: [] };
  days.clear();
  for (const [day, all] of Map.groupBy(rows, ({ day }) => day)) days.set(day, all);
  rare.splice(0, rare.length, row(0, '', ''));
  setClock(`${first}T12:00:00`);
  reset(['empty', 'paid']);
  const member = state.members[0] as Member;
  const does = (habit: Habit): boolean => some.includes(habit);
  // About half of the purchases, and the same ones whenever it is asked. A late purchase has to be
  // late on its own day and on the next, or it would be typed twice or not at all.
  const isOne = (about: string, { id }: TransactionRecord): boolean => noise(`${number} ${about} ${id}`) < 0;
  // What really happened. It feeds the typing and the files, and the expected figures at the end
  // are taken from it too.
  const happened = (from: string, to: string): TransactionRecord[] => reported(member, bank, from, to);
  let [account, is_linked, imported] = [cashId(member.privateId), false, first];
  /** What the account had before all purchases. */
  let known: number | undefined;
  /** The last day that the bank has reported, and the first one of which everything is known. */
  let [told, since] = ['', first];
  const ask = askAs(member);
  // The first time, known is set so that the balance is $1,000: with 2,000 cents spent so far it
  // is 102,000. It then stays, so an account added again after 480 cents more gets (102,000 -
  // 2,480) / 100 = 995.20.
  const addOwn = (day: string): void => {
    known ??= 100_000 + sum(happened(first, day), spent);
    const balance = (known - sum(happened(first, day), spent)) / 100;
    account = accountId(
      addAccount(member, { name: 'My Checking', qfLoanType: 'Bank Account', balance, requestId: '' }),
    );
  };
  // Its $5,000 must still be there in the end, even after files were imported into it by mistake.
  const savings = accountId(
    addAccount(member, { name: 'Savings', qfLoanType: 'Bank Account', balance: 5_000, requestId: '' }),
  );
  const mistyped = new Map<string, TransactionRecord>();

  /** Otherwise, nobody finds out that an entry with another day or name is a purchase in a file. */
  const is_told = ['links its bank', 'has Premium again'].includes(events.at(-1)?.[1] ?? '');
  const end = shiftDays(events.at(-1)?.[0] ?? first, 40);
  for (const day of steps({ from: shiftDays(first, 1), to: end })) {
    setClock(`${day}T12:00:00`);
    upToDate(member);
    const event = events.find(([at]) => at === day)?.[1];
    // Still the state of the evening before, as is_linked is set at the end of each round. Once
    // the link is gone, told stays at the last day that it covered.
    if (is_linked) told = day;
    const enters = !is_linked || does('goes_on');
    const isLate = (purchase: TransactionRecord): boolean =>
      does('is_late') &&
      dayOf(purchase) < end &&
      (is_told || !(does('imports') || does('goes_on'))) &&
      // Nobody can tell a coffee that was typed late from the next one, if both are in the bank's list.
      (!does('goes_on') || purchase.amount > 7) &&
      isOne('late', purchase);
    // A purchase of the 3rd is corrected on the 8th. Only those typed more than five days before
    // the end are mistyped, so each correction comes in time.
    for (const [id, { amount, transactionDatetime }] of mistyped)
      if (shiftDays(transactionDatetime.slice(0, 10), 4) < day) {
        // A rounded amount may have been merged since.
        if (member.money.transactions.some((entry) => entry.id === id)) edit(member, id, { amount });
        mistyped.delete(id);
      }
    // Looks at yesterday and today, and the comparison lets each purchase through on one of the
    // two days: on its own day if it is on time, on the next if it is late. A late one of the 5th
    // fails on the 5th, as true isn't false, and passes on the 6th.
    for (const purchase of does('types') && enters ? happened(shiftDays(day, -1), day) : [])
      if (isLate(purchase) === dayOf(purchase) < day && (dayOf(purchase) > told || does('goes_on'))) {
        const has_words = does('has_words') && (is_told || !does('imports')) && isOne('words', purchase);
        const is_wrong = does('mistypes') && isOne('wrong', purchase) && !has_words && shiftDays(day, 5) < end;
        const { id } = add(member, {
          requestId: '',
          transactionDatetime: `${day}T12:00:00`,
          // An amount that is nearly right can be a rounded one.
          amount: is_wrong ? 2 * purchase.amount : purchase.amount,
          income: purchase.income,
          userDisplayMerchantName: has_words ? 'Something' : purchase.qfDisplayMerchantName,
          userSubcategoryId: purchase.qfDisplaySubcategoryId,
          accountId: account,
          labels: [],
          note: '',
        });
        if (is_wrong) mistyped.set(id, purchase);
      }
    // Files come on days with an event and on the 9th, 19th and 29th. The second case is for
    // members who neither type nor have a working link: a last file on the final day brings in
    // what is still missing.
    if ((does('imports') && enters && (event || day.endsWith('9'))) || (!is_linked && !does('types') && day === end)) {
      // Files overlap.
      const lines = happened(shiftDays(imported, -4), day).map(
        (line) =>
          `${dayOf(line)},${line.merchantName},${-spent(line) / 100},${line.income && spent(line) > -9_999 ? 'Books' : ''}`,
      );
      const importInto = (id: string): unknown =>
        importFile(member, ['Date,Description,Amount,Category', ...lines].join('\n'), {
          preview: false,
          positive_amounts: 'income',
          account_map: { '': id },
          existing_duplicates_bypass: true,
        });
      // The same lines go into the savings first and are deleted there. The import into the right
      // account that follows must still take them all.
      if (lines.length && does('misplaces')) {
        importInto(savings);
        const wrong = member.money.transactions.filter(({ accountId }) => accountId === savings).map(({ id }) => id);
        upToDate(member);
        ask('POST budgeting/transactions/bulk-edit', { transactionIds: wrong, delete: true, accounts: [savings] });
      }
      if (lines.length) importInto(account);
      imported = day;
    }
    // Events come after the day's typing and files, so the balance given for a new account already
    // includes this day's purchases.
    if (event === 'adds it') addOwn(day);
    if (event === 'deletes it and adds it again') {
      ask('DELETE budgeting/accounts/:id', {}, { id: account });
      mistyped.clear();
      addOwn(day);
      // The new account starts without entries, so the next file has to begin from the first day
      // again. Months that began before this day are no longer checked.
      imported = first;
      since = day;
    }
    if (event === 'loses the link') Object.assign(findAccount(member, bank)[1], { connectLinkExpired: true });
    if (event === 'leaves Premium') member.billing = seedBilling(member, 'QUILLFIN_BASIC');
    if (event === 'has Premium again') {
      member.billing = seedBilling(member, 'QUILLFIN_PREMIUM');
      upToDate(member);
    }
    if (event === 'stops syncing') unsync(member, bank);
    if (event === 'deletes what the bank has sent') {
      deleteTransactions(member, bank);
      since = day;
    }
    if (event === 'links its bank') {
      member.billing = seedBilling(member, 'QUILLFIN_PREMIUM');
      // Sets the start of the sync back to 0, so that upToDate finds it long begun and needn't
      // wait for the clock.
      const finishSync = (): void => {
        Object.assign(member.money.sync ?? {}, { begun: 0 });
        upToDate(member);
      };
      beginLink(member, {});
      endLink(member, 'linked');
      if (!does('is_quick')) finishSync();
      // Only an account that the member has added is matched, not the cash account or the bank's
      // own. With is_quick this happens before the first finishSync, otherwise between the two.
      if (account !== bank && account !== cashId(member.privateId))
        match(member, [{ budgetingId: bank, tradeLineLogicalId: account }]);
      finishSync();
      since = shiftMonths(day, -3);
      // Only at the first link. The bank's balance already lacks what was spent, so that is added
      // back: 300,000 with 20,000 spent makes known 320,000. Later links must come out at the same
      // figure.
      if (!events.some(([earlier, what]) => earlier < day && what === event))
        known = balance(member, findAccount(member, bank)[0]) + sum(happened(first, day), spent);
      account = bank;
    }
    // Set last, so that the day of linking itself still counts as not linked for typing and files.
    is_linked = account === bank && isWorking(member, findAccount(member, bank)[1]);
  }
  // Takes in what the last day has changed before any figure is read. Of the months, only those
  // count that begin no earlier than since and end more than five days before the walk does.
  upToDate(member);

  // A bank sends three months again. What was typed in the last days can still be something else.
  const months = steps({ from: '2027-01-01', to: end }, true)
    .map((from) => ({ from, to: endOfMonth(from) }))
    .filter(({ from, to }) => from >= since && shiftDays(to, 5) < end);
  // The paycheck of 184,000 cents, here in dollars. The other income is a refund from the book
  // shop, which has to lower spending instead: books for 2,000 and a refund of 2,000 make 0.
  const isPay = ({ amount }: TransactionRecord): boolean => amount === 1_840;
  const all = months.map(({ from, to }) => happened(from, to));
  // Both texts list the same figures in the same order: income and spending for each month, then
  // the balances of the account and the savings. A month with one paycheck and one coffee begins
  // with 184000 480.
  return {
    is: [
      ...months.flatMap((month) => [income(member, month), spending(member, month)]),
      balance(member, findAccount(member, account)[0]),
      balance(member, findAccount(member, savings)[0]),
    ].join(' '),
    should: [
      ...all.flatMap((month) => [
        -sum(month.filter(isPay), spent),
        sum(
          month.filter((purchase) => !isPay(purchase)),
          spent,
        ),
      ]),
      (known ?? 0) - sum(happened(first, end), spent),
      500_000,
    ].join(' '),
  };
}

const isWrong = (walk: Walk): boolean => {
  const { is, should } = take(walk);
  return is !== should;
};

/** Leaves out purchases and habits, as long as the figures are wrong. */
function shortest(walk: Walk): Walk {
  // Each candidate lacks one purchase or habit and is walked from the start; the first that is
  // still wrong is shortened further. This ends when no single one can be left out. Purchases are
  // compared by identity, so of four equal coffees only one goes at a time.
  const fewer = [
    ...walk.rows.map((left) => ({ ...walk, rows: walk.rows.filter((purchase) => purchase !== left) })),
    ...walk.habits.map((left) => ({ ...walk, habits: walk.habits.filter((habit) => habit !== left) })),
  ].find(isWrong);
  return fewer ? shortest(fewer) : walk;
}

/**
 * 500 runs the walks 500 to 559.
 */
const start = Number(process.argv[2] ?? 1);
const wrong = Array.from({ length: 60 }, (_, place) => walkOf(start + place)).filter(isWrong);
// Five at most, as shortening repeats a walk many times.
for (const walk of wrong.slice(0, 5)) {
  const short = shortest(walk);
  const { is, should } = take(short);
  const lines = [
    `Walk ${walk.number}: income and spending of each month, and the balance, are ${is} instead of ${should}`,
    ...short.rows.map(({ day, name, cents, more }) => `on each ${day}: ${name} ${more?.income ? '+' : ''}${cents}`),
    ...short.habits.map((habit) => habits[habit]),
    ...short.events.map((event) => event.join(' ')),
  ];
  console.log(lines.join('\n    '));
}
if (!wrong.length) console.log('Every purchase counts once.');
process.exitCode = wrong.length ? 1 : 0;
