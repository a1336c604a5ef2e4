import type { CategoryRecord } from '../../contract/categories.ts';
import { daysBetween, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { fullMonths, type Period } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, middle, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { isBusinessDay } from '../core/holidays.ts';
import {
  accountId,
  accountsOf,
  everyAccount,
  groupOf,
  isInReport,
  isLeftToOthers,
  isOwed,
  openLoans,
  paymentOf,
} from '../figures/account.ts';
import { isRepaid } from '../figures/balances.ts';
import { expensesOf, householdSize, incomeOf, rentOf, takeHome } from '../figures/household.ts';
import { isForOwnHome } from '../figures/loan-payments.ts';
import {
  counts,
  dayOf,
  inPeriod,
  isEarned,
  isUsual,
  knowsPurchases,
  monthUpTo,
  payMonths,
  recentMonth,
  spent,
  usualMonths,
} from '../figures/spending.ts';
import { firstCategories, goalsRow, roles } from '../records/money-categories.ts';
import type { BudgetAmount, Holder } from '../records/money-records.ts';
import { isByHand, isPlanned } from '../records/money-transaction.ts';
import { besidesRent, peersOf } from '../seed/peers.ts';
import type { Member } from '../state.ts';
import { clearAmounts, idsIn, keepLater, put, setAmount } from './budget-amounts.ts';
import { bucketOf, categoriesIn, isBucket } from './budget-buckets.ts';
import {
  amountsIn,
  budgetMonth,
  countedBy,
  everything,
  keyOf,
  modeIn,
  monthlyOf,
  periodOfMonth,
  thisMonth,
} from './budget-month.ts';
import { wasReached } from './goals.ts';

/** The months that new amounts are based on: the last full ones or, if there are none, what stands for one. */
const monthsBefore = (holder: Member, known = usualMonths(holder)): Period[] =>
  known.length ? known : [recentMonth(holder)];

const whole = (cents: number): number => Math.round(cents / 100) * 100;

const [mortgage, rent] = ['Mortgage', 'Rent'].map((name) => firstCategories.get(name));

/** Whether the member has bought a home: in an earlier month, payments for it have followed the last rent. */
function hasBoughtHome(holder: Holder): boolean {
  const { transactions } = holder.money;
  // The rent can still have a rule that plans the next one.
  const lastRent = transactions.find(
    (payment) => payment.userSubcategoryId === rent && !payment.income && !isPlanned(payment),
  );
  const [rented, bought] = [lastRent, transactions.findLast(isForOwnHome(holder))].map(
    (paid) => paid && dayOf(paid).slice(0, 7),
  );
  return Boolean(rented && bought && rented < bought && bought < thisMonth());
}

/**
 * How often a rent or loan was paid in these months, or 0 if that wasn't once a month and about the same each time. Whoever pays it a
 * day early has two payments in one month, and can have none in the next.
 */
function timesPaid(payments: TransactionRecord[], months: number): number {
  const days = [...new Set(payments.map(dayOf))].sort();
  const amounts = payments.map(({ amount }) => amount);
  const is_monthly =
    Math.max(...amounts) < 2 * Math.min(...amounts) &&
    days.slice(1).every((day, place) => daysBetween(days[place] ?? day, day) > 20);
  return is_monthly && Math.abs(days.length - months) <= 1 ? days.length : 0;
}

/**
 * What each part of the budget usually costs or brings in, in whole dollars. For most expenses that is the average. For a
 * monthly rent or mortgage, it is that of the payments; for others, it begins with the first one. Income, debts and goals
 * have the amount in the middle, so that an extra payment isn't expected again. For debts, months without a payment don't
 * count. Loans that are repaid have no amount, nor have goals that are reached, nor has the rent of somebody who has bought
 * a home. A subcategory in which more comes back than is spent is below 0.
 */
function usualAmounts(holder: Member, day?: string): BudgetAmount[] {
  const months = monthsBefore(holder, usualMonths(holder, day));
  const paid = monthsBefore(holder, payMonths(holder, day));
  const usual = isUsual(holder);
  const both = new Map([...months, ...paid].map((period) => [period.from, period]));
  const parts = [...both.values()].flatMap((period) => {
    const { income, lines, goals } = budgetMonth(holder, period.to.slice(0, 7), 'BY_CATEGORY', period);
    const counted = countedBy(holder, period);
    const isOneOf = (periods: Period[]): boolean => periods.some(({ from }) => from === period.from);
    const known = [...(isOneOf(paid) ? income : []), ...(isOneOf(months) ? [...lines, goals] : [])];
    return known.flatMap(({ category: { income }, parts }) =>
      parts.map((part) => {
        const expenses = income ? [] : (counted.get(keyOf(part)) ?? []);
        const once = expenses.filter((expense) => !usual(expense));
        const payments = expenses.filter((expense) => !expense.income);
        return { ...part, income, actual: part.actual - sum(once, spent), payments };
      }),
    );
  });
  const repaid = everyAccount(holder).flatMap((loan) => (isRepaid(holder, loan) ? accountId(loan) : []));
  const reached = holder.money.goals.filter((goal) => wasReached(holder, goal, dayFromNow(0)));
  const done = new Set([...repaid, ...reached.map(({ id }) => String(id))]);
  const rents = [roles.home, mortgage, rent];
  const owns_home = hasBoughtHome(holder);
  const averageOf = (category: number, amounts: number[], payments: TransactionRecord[]): number => {
    const isFirst = ({ userSubcategoryId }: TransactionRecord): boolean => userSubcategoryId === category;
    const first = rents.includes(category) && holder.money.transactions.findLast(isFirst);
    const since = months.filter(({ to }) => !first || to >= dayOf(first)).length;
    // What else is paid for the home isn't monthly.
    const times = first && category !== roles.home ? timesPaid(payments, since) : 0;
    return sum(amounts, Number) / (times || since || 1);
  };
  return [...Map.groupBy(parts, keyOf).values()].flatMap((same) => {
    const [{ category, account, income } = {}] = same;
    if (category === undefined || (account && done.has(account)) || (category === rent && owns_home)) return [];
    const amounts = same.map(({ actual }) => actual);
    const payments = same.flatMap((part) => part.payments);
    const regular = category === roles.debt ? amounts.filter((cents) => cents > 0) : amounts;
    // Two payments in a month, and none in the one before or after, are still for two months.
    const times = account ? timesPaid(payments, months.length) : 0;
    const monthly = times > regular.length ? sum(regular, Number) / times : middle(regular);
    const cents = account || income ? monthly : averageOf(category, amounts, payments);
    // Rounded up, so that the same bills aren't over the budget.
    const dollars = income ? Math.round(cents / 100) : Math.ceil(cents / 100);
    const amount = account ? Math.max(0, dollars) : dollars;
    return [{ month: thisMonth(), category, ...(account && { account }), cents: amount * 100 }];
  });
}

/**
 * For members without a full month: the expenses that they entered, and the payments in their report. What remains of
 * the expenses is shared out as other people spend it. A category that has already cost more than its share, such as day care,
 * leaves less for the others. Mortgages belong to the category for the home, except for those that the member pays as
 * debts. Electricity, water and the like belong there, too, and come on top of a mortgage or rent.
 */
function statedAmounts(member: Member, known: BudgetAmount[]): BudgetAmount[] {
  const month = thisMonth();
  const paidAsDebt = new Map(known.flatMap(({ account, cents }) => (account && cents ? [[account, cents]] : [])));
  const isKnown = knowsPurchases(member);
  const owed = openLoans(member).filter(
    (loan) =>
      paymentOf(loan) &&
      isOwed(loan) &&
      !isLeftToOthers(loan) &&
      !isRepaid(member, loan) &&
      !isKnown(accountId(loan), dayFromNow(0)),
  );
  const [mortgages, debts] = [true, false].map((is_home) => owed.filter(({ Key }) => (Key === 'home') === is_home));
  const payments = (debts ?? []).map((loan) => ({
    month,
    category: roles.debt,
    account: accountId(loan),
    cents: whole(paymentOf(loan)),
  }));
  // Of a home loan that isn't in the credit report, only what was paid is known.
  const unreported = accountsOf(member).filter((loan) => groupOf(loan) === 'home' && !isInReport(loan));
  const paid = sum(unreported, (loan) => paidAsDebt.get(accountId(loan)) ?? 0);
  const housing = sum(mortgages ?? [], paymentOf) + paid || centsOf(rentOf(member) ?? 0);
  const elsewhere = sum(mortgages?.filter((loan) => paidAsDebt.has(accountId(loan))) ?? [], paymentOf) + paid;

  const others = peersOf(householdSize(member));
  const shares = member.money.categories.flatMap((main) => {
    const { userCategoryId: category, isDeleted, isHidden, income } = main;
    const is_home = category === roles.home;
    // A mortgage or rent has to be paid even if the member hides its category.
    const fixed = is_home ? whole(housing - elsewhere) : 0;
    const share = isHidden ? 0 : (others.get(category) ?? 0) * (is_home && housing ? besidesRent : 1);
    // Purchases without a category can belong to any of them.
    const ids = income || [roles.debt, roles.uncategorized].includes(category) ? [] : idsIn(main);
    const spent = Math.max(0, sum(known, (amount) => (ids.includes(amount.category) ? amount.cents : 0)) - fixed);
    return !isDeleted && (fixed || share || spent) ? { category, fixed, share, spent } : [];
  });
  let left = Math.max(0, centsOf(expensesOf(member).amount ?? 0) - housing - sum(payments, ({ cents }) => cents));
  let parts = sum(shares, ({ share }) => share);
  // What takes most of the expenses is rather paid once, such as a tuition fee.
  const once = (left * 2) / 3;
  const costliestFirst = shares.toSorted((a, b) => b.spent / (b.share || 1) - a.spent / (a.share || 1));
  const spending = costliestFirst.map(({ category, fixed, share, spent }) => {
    const cents = share && whole((left * share) / parts);
    left = Math.max(0, left - (spent < once ? Math.max(cents, spent) : cents));
    parts -= share;
    return { month, category, cents: fixed + cents };
  });
  return [...payments, ...spending];
}

/**
 * Without a full month of transactions: for each main category, what the member entered, or what its subcategories have
 * already earned or spent if that is more. Loans and goals are compared one by one. Purchases without a category are part of
 * what was entered, so they only get what they cost beyond the amounts that the other categories have left.
 */
function firstAmounts(member: Member): BudgetAmount[] {
  const mains = new Map(
    member.money.categories.flatMap(({ userCategoryId: main, group }) =>
      group.map(({ userCategoryId }) => [userCategoryId, main]),
    ),
  );
  const partOf = (amount: BudgetAmount): string =>
    keyOf(amount.account ? amount : { category: mains.get(amount.category) ?? amount.category });
  const known = usualAmounts(member);
  const [stated, actual] = [statedAmounts(member, known), known].map((amounts) => Map.groupBy(amounts, partOf));
  const centsOn = (amounts: BudgetAmount[] = []): number => sum(amounts, ({ cents }) => cents);
  const parts = [...new Set([...(stated?.keys() ?? []), ...(actual?.keys() ?? [])])];
  const unsorted = keyOf({ category: roles.uncategorized });
  const left = sum(parts, (part) => Math.max(0, centsOn(stated?.get(part)) - Math.max(0, centsOn(actual?.get(part)))));
  return parts.flatMap((part) => {
    const [entered, known = []] = [stated?.get(part), actual?.get(part)];
    if (part === unsorted) return known.map((amount) => ({ ...amount, cents: Math.max(0, amount.cents - left) }));
    return (centsOn(known) > centsOn(entered) ? known : entered) ?? [];
  });
}

/**
 * Tells for which month a paycheck was, by the days on which the same payer has paid. What is due on the 1st comes on the last
 * days of the month before if banks are closed on that day.
 */
function paidFor(days: string[]): (day: string) => string {
  // A payday at most three days before a month can be for that one.
  const monthOf = (day: string): string => startOfMonth(shiftDays(day, 3));
  const early = days.filter((day) => monthOf(day) > day);
  const is_on_first = days.some((day) => monthOf(day) === day) && !early.some((day) => isBusinessDay(monthOf(day)));
  return is_on_first ? monthOf : startOfMonth;
}

/**
 * What arrived for a month, without extra paychecks: whoever is paid every week or two gets one more in some months, 28 days
 * after the first.
 */
function usualIncome(member: Member, { from, to }: Period): number {
  const [counted, earned] = [counts(member), isEarned(member)];
  const around = { from: shiftMonths(from, -3), to: shiftMonths(from, 3) };
  const pay = inPeriod(member, around).filter((transaction) => earned(transaction) && counted(transaction));
  const payers = Map.groupBy(pay, ({ qfDisplayMerchantName }) => qfDisplayMerchantName);
  return sum([...payers.values()], (all) => {
    const monthOf = paidFor(all.map(dayOf));
    const paid = all.filter((paycheck) => dayOf(paycheck) <= to && monthOf(dayOf(paycheck)) === from);
    const [first = '', second = '', ...others] = [...new Set(paid.map(dayOf))].sort();
    const last = others.at(-1) ?? '';
    const has_extra = [7, 14].includes(daysBetween(first, second)) && daysBetween(first, last) === 28;
    return sum(paid, (paycheck) => (has_extra && dayOf(paycheck) === last ? 0 : -spent(paycheck)));
  });
}

/** The usual income of each of the last full months, at most three. */
const earnedLately = (member: Member): number[] => payMonths(member).map((month) => usualIncome(member, month));

/**
 * What arrives in a usual month: the amount in the middle or, for members who are paid every few months, the average. It is
 * the `expected` amount as long as something else arrives, such as the interest on some savings or the payout of an
 * insurance. But if each of three months has brought less than half of it, a job may be lost, or the member has told us what
 * two people earn. Then a quarter of it is enough.
 */
export function usualPay(member: Member, expected: number): number {
  const months = earnedLately(member);
  // Without a full month, what has arrived so far can already be more.
  const pay = months.length
    ? middle(months) || (months.length < 3 && expected) || sum(months, Number) / months.length
    : Math.max(expected, ...[monthUpTo(), ...fullMonths(1, dayFromNow(0))].map((month) => usualIncome(member, month)));
  const is_less = months.length === 3 && Math.max(...months) < expected / 2;
  return pay > expected / (is_less ? 4 : 2) && (!expected || pay <= 12 * expected) ? whole(pay) : expected;
}

/** Whether an account got its first pay after this day. What it got before isn't known. */
function isPaidSince(member: Member, day: string): boolean {
  const [counted, earned] = [counts(member), isEarned(member)];
  const pay = member.money.transactions.filter((transaction) => earned(transaction) && counted(transaction));
  const first = new Map(pay.map((transaction) => [transaction.accountId, dayOf(transaction)]));
  return [...first.values()].some((other) => other > day);
}

/**
 * The main income of this month gets what the other ones in the budget leave of the usual pay. It is an estimate until three
 * months are known of all accounts with pay, and the pay arrives in most of them.
 */
function expectPay(member: Member): void {
  const month = thisMonth();
  const stated = whole(takeHome(incomeOf(member)));
  const amounts = amountsIn(member.money.budget, month);
  const income = member.money.categories.find(({ userCategoryId }) => userCategoryId === roles.income);
  const parts = idsIn(income).flatMap((category) => amounts.get(keyOf({ category })) ?? []);
  // In a budget by subcategory, most of the estimate can be for one of them, such as "Paycheck".
  const [largest] = parts.toSorted((a, b) => b.cents - a.cents);
  // Once the member has set that one, no other makes up for the difference.
  if (largest?.cents && !largest.estimated && largest.category !== roles.income) return;
  const main = largest?.estimated ? largest : parts.find(({ category }) => category === roles.income);
  const others = budgetMonth(member, month, 'BY_CATEGORY').earned.budgeted - (main?.cents ?? 0);
  const cents = Math.max(0, usualPay(member, stated) - others);
  const [months, first] = [earnedLately(member), payMonths(member)[2]];
  const estimated = !first || isPaidSince(member, first.to) || middle(months) <= stated / 2;
  const { category = roles.income, sorting } = main ?? {};
  put(member, { month, category, cents, sorting, ...(estimated && { estimated }) });
}

/** While the income in the budget is an estimate, it follows what the member has stated, and what arrives. */
export function followPay(member: Member): void {
  const budgeted = amountsIn(member.money.budget, thisMonth()).get(keyOf({ category: roles.income }));
  if (budgeted?.estimated) expectPay(member);
}

/** Once a mortgage is paid as a debt, its amount in a first budget moves there from the category for the home. */
export function followMortgages(holder: Holder): void {
  const month = thisMonth();
  const amounts = amountsIn(holder.money.budget, month);
  const home = amounts.get(keyOf({ category: roles.home }));
  if (!home?.has_mortgage) return;
  const paid = countedBy(holder, periodOfMonth(month));
  let left = home.cents;
  for (const loan of openLoans(holder)) {
    const part = { category: roles.debt, account: accountId(loan) };
    if (loan.Key !== 'home' || !paid.has(keyOf(part)) || amounts.get(keyOf(part))?.cents) continue;
    const cents = Math.min(left, whole(paymentOf(loan)));
    left -= cents;
    put(holder, { ...part, month, cents });
  }
  if (left === home.cents) return;
  put(holder, { ...home, month, cents: left });
  // The bucket with the home may have an amount of its own, which contains the mortgages, too.
  const bucket = bucketOf(holder, roles.home, month);
  const own = bucket && amounts.get(keyOf({ category: bucket.id }));
  if (own) put(holder, { ...own, month, cents: Math.max(0, own.cents - home.cents + left) });
}

/**
 * Drafts the budget from this month on: what was spent before the month `draftedIn`, or else what the member entered. Goals
 * with a monthly amount keep it. Buckets and a simple budget add up what is drafted, and the amounts in `own`.
 */
export function draftAmounts(holder: Member, own: BudgetAmount[] = [], draftedIn = thisMonth()): void {
  const month = thisMonth();
  const day = draftedIn < month ? `${draftedIn}-01` : undefined;
  const is_first = !usualMonths(holder, day).length;
  const drafts = is_first ? firstAmounts(holder) : usualAmounts(holder, day);
  clearAmounts(holder);
  const { money } = holder;
  // Members who have entered nothing begin with a budget of nothing, and fill it in.
  put(holder, { month, category: roles.income, cents: 0 });
  for (const amount of drafts) put(holder, amount);
  for (const goal of money.goals.filter(monthlyOf))
    put(holder, { month, category: goalsRow, account: String(goal.id), cents: monthlyOf(goal) });
  // What comes back in one subcategory, such as a roommate's half of the rent, lowers the amount of the category.
  joinAmounts(holder);
  const home = amountsIn(money.budget, month).get(keyOf({ category: roles.home }));
  if (home && is_first && openLoans(holder).some(({ Key }) => Key === 'home'))
    put(holder, { ...home, has_mortgage: true });
  expectPay(holder);
  if (modeIn(holder, month) === 'BY_SUBCATEGORY') spreadAmounts(holder, day);
  for (const amount of own) put(holder, amount);
  const { lines } = budgetMonth(holder, month, 'BY_CATEGORY');
  // Buckets without an amount have the sum of their categories. Only those with an earlier amount need a new one.
  money.budget = money.budget.filter((amount) => amount.month < month || !isBucket(amount.category));
  for (const bucket of money.plan.buckets) {
    if (!money.budget.some(({ category }) => category === bucket.id)) continue;
    const ids = categoriesIn(holder, bucket, month);
    const own = lines.filter(({ category }) => ids.includes(category.userCategoryId));
    put(holder, { month, category: bucket.id, cents: sum(own, ({ budgeted }) => budgeted) });
  }
  // The same applies to the amount of a simple budget.
  if (modeIn(holder, month) === 'BY_SIMPLE' || money.budget.some(({ category }) => category === everything))
    put(holder, { month, category: everything, cents: budgetMonth(holder, month, 'BY_CATEGORY').budgeted });
  if (is_first) return;
  const sorting = sortingOf(holder, draftedIn);
  for (const amount of money.budget.filter((amount) => amount.month === month))
    put(holder, { ...amount, sorting, ...(amount.category !== roles.income && { estimated: true }) });
}

/** What the draft of a month is based on. */
const monthsBehind = (holder: Holder, month: string): TransactionRecord[] =>
  inPeriod(holder, { from: shiftMonths(`${month}-01`, -3), to: shiftDays(`${month}-01`, -1) });

/** How many transactions behind a draft have a category, how many don't, and whose files or banks have reported them. */
function sortingOf(holder: Holder, draftedIn: string): Required<NonNullable<BudgetAmount['sorting']>> {
  const all = monthsBehind(holder, draftedIn);
  const unsorted = all.filter(({ userCategoryId }) => userCategoryId === roles.uncategorized).length;
  const reported = all.filter((transaction) => !isByHand(transaction) && !transaction.virtualTransfer);
  const accounts = new Set(reported.map(({ accountId }) => accountId));
  return { draftedIn, sorted: all.length - unsorted, unsorted, accounts: [...accounts] };
}

/** Whether two accounts have mostly the same amounts: one was linked, and the member still keeps it by hand, too. */
function hasTwice(all: TransactionRecord[]): boolean {
  const accounts = [...Map.groupBy(all, ({ accountId }) => accountId).values()].map(
    (own) => new Set(own.map(({ income, amount }) => `${income} ${amount}`)),
  );
  return accounts.some((own, place) =>
    accounts.slice(place + 1).some((other) => {
      const shared = [...own].filter((amount) => other.has(amount)).length;
      return shared >= 3 && 2 * shared > Math.min(own.size, other.size);
    }),
  );
}

/**
 * What the member has set since the draft. An amount for a category is for all of it, and so is one for a subcategory once
 * the member no longer budgets by them: the category then keeps the amounts of its other parts, too.
 */
function setSinceDraft(member: Member): BudgetAmount[] {
  const month = thisMonth();
  const held = amountsIn(member.money.budget, month);
  const own = [...held.values()].filter(({ sorting, estimated }) => !sorting && !estimated);
  const isOwn = ({ userCategoryId, isDeleted }: CategoryRecord): boolean =>
    !isDeleted && own.some(({ category, account }) => category === userCategoryId && !account);
  const by_part = modeIn(member, month) === 'BY_SUBCATEGORY';
  const others = member.money.categories
    .filter((category) => isOwn(category) || (!by_part && category.group.some(isOwn)))
    .flatMap(idsIn)
    .map((category) => ({ category, cents: 0, ...held.get(keyOf({ category })), sorting: undefined }));
  return [...others, ...own].map((amount) => ({ ...amount, month }));
}

/**
 * If the purchases behind a draft get categories, or the file or bank of another account brings more of them, it is drafted
 * again. What the member has set since then stays.
 */
export function followCategories(member: Member): void {
  const { money } = member;
  const month = thisMonth();
  const amounts = amountsIn(money.budget, month);
  // The income can have been brought up to date in a later month than that of the draft.
  const [draft] = [...amounts.values()].filter(({ sorting }) => sorting).sort((a, b) => a.month.localeCompare(b.month));
  if (!draft?.sorting) return;
  const { draftedIn = draft.month } = draft.sorting;
  const [before, now] = [draft.sorting, sortingOf(member, draftedIn)];
  const is_sorted = now.unsorted < before.unsorted && now.sorted > before.sorted;
  // Older drafts don't say whose transactions they are based on.
  const { accounts = now.accounts } = before;
  const has_all_accounts = now.accounts.every((id) => accounts.includes(id));
  if (!is_sorted && has_all_accounts) {
    // If there are only fewer of them, they were deleted, for example with their account. The budget stays then, until a
    // file brings them again.
    before.accounts = now.accounts;
    return;
  }
  // The new draft waits until the member has matched the two accounts, or deleted one of them.
  if (hasTwice(monthsBehind(member, month))) return;
  const own = setSinceDraft(member);
  const total = (): number => budgetMonth(member, month, 'BY_CATEGORY').budgeted;
  const planned = total();
  for (const category of money.categories)
    if (category.userCategoryId !== roles.debt) keepLater(member, month, idsIn(category));
  const later = money.budget.filter((amount) => amount.month > month);
  // New categories only divide the same purchases differently. What was spent since the draft doesn't change the plan.
  draftAmounts(member, own, has_all_accounts ? draftedIn : month);
  for (const amount of [...own, ...later]) put(member, amount);
  // An amount that the member has set for purchases without a category contained those that have one now.
  const unsorted = own.findLast(({ category }) => category === roles.uncategorized);
  const more = total() - planned;
  if (unsorted && is_sorted && more > 0) put(member, { ...unsorted, cents: Math.max(0, unsorted.cents - more) });
  if (modeIn(member, month) === 'BY_SUBCATEGORY') spreadAmounts(member);
}

/** From this month on, gives each category a single amount: the sum of its subcategories, or nothing if that is below 0. */
function joinAmounts(holder: Holder): void {
  const { income, lines } = budgetMonth(holder, thisMonth(), 'BY_CATEGORY');
  for (const { category, budgeted } of [...income, ...lines])
    if (category.userCategoryId !== roles.debt && !category.isDeleted)
      setAmount(holder, thisMonth(), { userCategoryId: category.userCategoryId }, Math.max(0, budgeted) / 100);
}

/**
 * From this month on, divides the amount of each category among its subcategories. Each gets its usual amount, as
 * long as there is something left.
 */
export function spreadAmounts(holder: Member, day?: string): void {
  const usual = new Map(usualAmounts(holder, day).map((amount) => [amount.category, amount.cents]));
  for (const category of holder.money.categories) {
    const { userCategoryId: main } = category;
    const subcategories = idsIn(category).filter((id) => id !== main);
    if (main === roles.debt || !subcategories.length) continue;
    for (const month of [thisMonth(), ...keepLater(holder, thisMonth(), idsIn(category))]) {
      const held = amountsIn(holder.money.budget, month);
      const centsOn = (id: number): number => held.get(keyOf({ category: id }))?.cents ?? 0;
      const whole = held.get(keyOf({ category: main }));
      // Subcategories that already have amounts keep them. Negative amounts, which mean expected income, aren't divided.
      if (!whole || whole.cents < 0 || subcategories.some(centsOn)) continue;
      let left = whole.cents;
      for (const id of subcategories) {
        const cents = Math.min(left, Math.max(0, usual.get(id) ?? 0));
        left -= cents;
        // Parts of an estimate are estimates, too.
        if (cents) put(holder, { ...whole, month, category: id, cents });
      }
      if (left !== whole.cents) put(holder, { ...whole, month, cents: left });
    }
  }
}
