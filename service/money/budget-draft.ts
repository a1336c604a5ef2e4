import { dateOf, shiftDays, startOfMonth } from '../../contract/days.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, middle, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountId, accountsOf, isLeftToOthers, isOwed, openLoans, paymentOf } from '../figures/account.ts';
import { isRepaid } from '../figures/balances.ts';
import { expensesOf, householdSize, incomeOf, rentOf, takeHome } from '../figures/household.ts';
import { dayOf, isUsual, knowsPurchases, recentMonth, spent, usualMonths } from '../figures/spending.ts';
import { firstCategories, goalsRow, roles } from '../records/money-categories.ts';
import type { BudgetAmount } from '../records/money-records.ts';
import { besidesRent, peersOf } from '../seed/peers.ts';
import type { Member } from '../state.ts';
import { clearAmounts, idsIn, keepLater, put } from './budget-amounts.ts';
import { categoriesIn, isBucket } from './budget-buckets.ts';
import { amountsIn, budgetMonth, countedBy, everything, keyOf, modeIn, monthlyOf, thisMonth } from './budget-month.ts';
import { isSavings, movedIn, savedBy, wasReached } from './goals.ts';

type Draft = Omit<BudgetAmount, 'month'>;
type Place = Pick<Draft, 'category' | 'account'>;

const whole = (cents: number): number => Math.round(cents / 100) * 100;

const [mortgage = 0, rent = 0] = ['Mortgage', 'Rent'].map((name) => firstCategories.get(name));
const isHousing = ({ category }: Place): boolean => [mortgage, rent].includes(category);
const isFixed = (place: Place): boolean => isHousing(place) || place.category === roles.debt;

function isPay({ money }: Member): (place: Place) => boolean {
  const ids = money.categories.filter(({ income }) => income).flatMap(idsIn);
  return ({ category }) => ids.includes(category);
}

/**
 * The day for which a payment counts. If a merchant's pay, rent or loan also comes in the first three days of a month, what comes in
 * the last three is for the next month.
 */
function dayFor(payments: TransactionRecord[]): (payment: TransactionRecord) => string {
  const early = payments.filter((payment) => dateOf(dayOf(payment)) <= 3);
  const names = new Set(early.map(({ qfDisplayMerchantName }) => qfDisplayMerchantName));
  return (payment) => {
    const [day, next] = [dayOf(payment), startOfMonth(shiftDays(dayOf(payment), 3))];
    return next > day && names.has(payment.qfDisplayMerchantName) ? next : day;
  };
}

/**
 * Each part of the budget gets the average of the usual months. Pay, goals, rent, mortgages and loans get the month in the middle, so
 * that a bonus isn't expected again. Until there is a full month, the one that ends with the newest transaction stands for it.
 */
function usualAmounts(member: Member): Draft[] {
  const [full, recent] = [usualMonths(member), recentMonth(member)];
  const months = full.length ? full : [recent];
  const [usual, earned] = [isUsual(member), isPay(member)];
  // The rent of the oldest month can have been paid three days before it.
  const from = shiftDays((full.at(-1) ?? recent).from, -3);
  const parts = [...countedBy(member, { from, to: dayFromNow(0) })].flatMap(([key, all]) => {
    const [id = '', account] = key.split(' ');
    const part = { category: Number(id), ...(account && { account }) };
    const [is_pay, is_fixed] = [earned(part), isFixed(part)];
    const counted = is_pay ? all : all.filter(usual);
    const dayIn = is_pay || is_fixed ? dayFor(all) : dayOf;
    const sums = months.map(({ from, to }) => {
      const own = counted.filter((payment) => dayIn(payment) >= from && dayIn(payment) <= to);
      return sum(own, (payment) => (is_pay ? -1 : 1) * spent(payment));
    });
    // Months without a rent or loan don't count, so that a new one has its whole amount.
    const paid = sums.filter(Boolean);
    const cents = is_fixed ? middle(paid) : is_pay ? middle(sums) : sum(sums, Number) / months.length;
    return paid.length ? { ...part, cents } : [];
  });
  const goals = member.money.goals.filter((goal) => isSavings(goal) && !wasReached(member, goal, dayFromNow(0)));
  const saved = goals.map((goal) => ({
    category: goalsRow,
    account: String(goal.id),
    cents: monthlyOf(goal) || middle(months.map((month) => savedBy(movedIn(member, goal, month)))),
  }));
  // Rounded up, so that the same bills aren't over the budget.
  return [...parts, ...saved].map((part) => ({ ...part, cents: Math.ceil(part.cents / 100) * 100 }));
}

/** The pay of a usual month. */
export const usualPay = (member: Member): number =>
  sum(usualAmounts(member).filter(isPay(member)), ({ cents }) => cents);

/**
 * What a month costs somebody who has told us of their expenses: the rent or mortgage, the payments that lenders ask for, and the
 * rest as other people spend it.
 */
function statedAmounts(member: Member, expenses: number): Draft[] {
  const isKnown = knowsPurchases(member);
  const owed = openLoans(member).filter(
    (loan) => isOwed(loan) && !isLeftToOthers(loan) && !isKnown(accountId(loan), dayFromNow(0)),
  );
  const homes = owed.filter(({ Key }) => Key === 'home');
  const loans = owed
    .filter((loan) => !homes.includes(loan))
    .map((loan) => ({ category: roles.debt, account: accountId(loan), cents: whole(paymentOf(loan)) }));
  const home = homes.length
    ? { category: mortgage, cents: whole(sum(homes, paymentOf)) }
    : { category: rent, cents: whole(centsOf(rentOf(member) ?? 0)) };
  const fixed = [...loans, home];

  const others = peersOf(householdSize(member));
  const shares = member.money.categories.flatMap(({ userCategoryId: category, isHidden, isDeleted }) => {
    const share = (others.get(category) ?? 0) * (category === roles.home && home.cents ? besidesRent : 1);
    return share && !isHidden && !isDeleted ? { category, share } : [];
  });
  let left = Math.max(0, centsOf(expenses) - sum(fixed, ({ cents }) => cents));
  let parts = sum(shares, ({ share }) => share);
  const rest = shares.map(({ category, share }) => {
    const cents = whole((left * share) / parts);
    left -= cents;
    parts -= share;
    return { category, cents };
  });
  return [...fixed, ...rest];
}

/** Without a full month, or with less than a tenth of the stated income, we don't know the pay. A draft has what was stated. */
function payIn(member: Member, usual: Draft[]): Draft[] {
  const [paid, income] = [usual.filter(isPay(member)), incomeOf(member)];
  if (income === null) return paid;
  const stated = whole(takeHome(income));
  const is_known = usualMonths(member).length > 0 && 10 * sum(paid, ({ cents }) => cents) >= stated;
  return is_known ? paid : [{ category: roles.income, cents: stated }];
}

/** Without a full month, a draft has the stated expenses. If the member has stated nothing, it has the last 30 days. */
function spendingIn(member: Member, usual: Draft[]): Draft[] {
  const { amount } = expensesOf(member);
  // What lenders ask for is known, even if the member has told us nothing.
  const is_stated = amount !== null || !member.money.transactions.length;
  const earned = isPay(member);
  return usualMonths(member).length || !is_stated
    ? usual.filter((part) => !earned(part))
    : statedAmounts(member, amount ?? 0);
}

/**
 * Drafts the budget from this month on: each category gets what it usually costs. Hidden categories get no amount, except for a
 * rent or mortgage.
 */
export function draftAmounts(member: Member): void {
  const { money } = member;
  const month = thisMonth();
  const usual = usualAmounts(member);
  const drafts = [...payIn(member, usual), ...spendingIn(member, usual)];
  const repaid = new Set(accountsOf(member).flatMap((loan) => (isRepaid(member, loan) ? accountId(loan) : [])));

  clearAmounts(member);
  for (const category of money.categories) {
    const { userCategoryId: main, isHidden } = category;
    const ids = idsIn(category);
    const parts = drafts.filter(
      (part) => ids.includes(part.category) && (!isHidden || isHousing(part)) && !repaid.has(part.account ?? ''),
    );
    // What comes back in one subcategory, such as a roommate's half of the rent, lowers the amount of the category.
    const cents = sum(parts, (part) => part.cents);
    for (const part of main === roles.debt ? parts : [{ category: main, cents: Math.max(0, cents) }])
      put(member, { month, ...part });
  }
  for (const goal of usual.filter((part) => part.category === goalsRow)) put(member, { month, ...goal });
  if (modeIn(member, month) === 'BY_SUBCATEGORY') spreadAmounts(member);
  addUp(member);
  money.plan.isDraft = true;
}

/** Buckets and a simple budget that have had an amount get the sum of their categories. */
function addUp(member: Member): void {
  const { money } = member;
  const month = thisMonth();
  const { lines, budgeted } = budgetMonth(member, month, 'BY_CATEGORY');
  money.budget = money.budget.filter((amount) => amount.month < month || !isBucket(amount.category));
  const hasAmount = (id: number): boolean => money.budget.some(({ category }) => category === id);
  for (const bucket of money.plan.buckets.filter(({ id }) => hasAmount(id))) {
    const ids = categoriesIn(member, bucket, month);
    const own = lines.filter(({ category }) => ids.includes(category.userCategoryId));
    put(member, { month, category: bucket.id, cents: sum(own, (line) => line.budgeted) });
  }
  if (modeIn(member, month) === 'BY_SIMPLE' || hasAmount(everything))
    put(member, { month, category: everything, cents: budgeted });
}

/**
 * From this month on, divides the amount of each category among its subcategories. Each gets its usual amount, as long as there is
 * something left.
 */
export function spreadAmounts(member: Member): void {
  const { categories } = member.money;
  const hidden = categories.flatMap(({ group }) => group.flatMap((part) => (part.isHidden ? part.userCategoryId : [])));
  const shown = usualAmounts(member).filter((part) => isHousing(part) || !hidden.includes(part.category));
  const usual = new Map(shown.map(({ category, cents }) => [category, cents]));
  for (const category of categories) {
    const { userCategoryId: main } = category;
    const subcategories = idsIn(category).filter((id) => id !== main);
    if (main === roles.debt || !subcategories.length) continue;
    for (const month of [thisMonth(), ...keepLater(member, thisMonth(), idsIn(category))]) {
      const held = amountsIn(member.money.budget, month);
      const centsOn = (id: number): number => held.get(keyOf({ category: id }))?.cents ?? 0;
      // Subcategories that already have amounts keep them. Negative amounts, which mean expected income, aren't divided.
      if (centsOn(main) <= 0 || subcategories.some(centsOn)) continue;
      let left = centsOn(main);
      for (const id of subcategories) {
        const cents = Math.min(left, Math.max(0, usual.get(id) ?? 0));
        left -= cents;
        if (cents) put(member, { month, category: id, cents });
      }
      put(member, { month, category: main, cents: left });
    }
  }
}
