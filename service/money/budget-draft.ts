import { shiftDays } from '../../contract/days.ts';
import type { Period } from '../../contract/periods.ts';
import { centsOf, middle, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountId, accountsOf, isLeftToOthers, isOwed, openLoans, paymentOf } from '../figures/account.ts';
import { isRepaid } from '../figures/balances.ts';
import { expensesOf, householdSize, incomeOf, rentOf, takeHome } from '../figures/household.ts';
import { isUsual, knowsPurchases, recentMonth, spent, usualMonths } from '../figures/spending.ts';
import { firstCategories, goalsRow, roles } from '../records/money-categories.ts';
import type { BudgetAmount } from '../records/money-records.ts';
import { besidesRent, peersOf } from '../seed/peers.ts';
import type { Member } from '../state.ts';
import { clearAmounts, idsIn, keepLater, put } from './budget-amounts.ts';
import { categoriesIn, isBucket } from './budget-buckets.ts';
import { amountsIn, budgetMonth, countedBy, everything, keyOf, modeIn, monthlyOf, thisMonth } from './budget-month.ts';
import { isSavings, movedIn, savedBy, wasReached } from './goals.ts';

type Draft = Omit<BudgetAmount, 'month'>;

const whole = (cents: number): number => Math.round(cents / 100) * 100;

const [mortgage = 0, rent = 0] = ['Mortgage', 'Rent'].map((name) => firstCategories.get(name));
const isHousing = ({ category }: Draft): boolean => [mortgage, rent].includes(category);

const incomeIds = ({ money }: Member): number[] => money.categories.filter(({ income }) => income).flatMap(idsIn);

/** What each subcategory, loan and goal has cost or brought in during a month. The pay for it has days of its own. */
function amountsOf(member: Member, month: Period, payday: Period): Draft[] {
  const [usual, earning] = [isUsual(member), incomeIds(member)];
  const isPay = (key: string): boolean => earning.includes(Number.parseInt(key));
  const pay = [...countedBy(member, payday)].filter(([key]) => isPay(key));
  const others = [...countedBy(member, month)].filter(([key]) => !isPay(key));
  const parts = [...pay, ...others].flatMap(([key, all]) => {
    const [id = '', account] = key.split(' ');
    const own = isPay(key) ? all : all.filter(usual);
    const cents = (isPay(key) ? -1 : 1) * sum(own, spent);
    return own.length ? { category: Number(id), ...(account && { account }), cents } : [];
  });
  const goals = member.money.goals.filter((goal) => isSavings(goal) && !wasReached(member, goal, dayFromNow(0)));
  const saved = goals.map((goal) => ({
    category: goalsRow,
    account: String(goal.id),
    cents: monthlyOf(goal) || savedBy(movedIn(member, goal, month)),
  }));
  return [...parts, ...saved];
}

/**
 * Each part of the budget gets the average of the usual months. Pay, goals, rent, mortgages and loans get the month in the middle, so
 * that a bonus isn't expected again. Until there is a full month, the one that ends with the newest transaction stands for it.
 */
function usualAmounts(member: Member): Draft[] {
  const [full, earning] = [usualMonths(member), incomeIds(member)];
  const recent = recentMonth(member);
  // Pay that comes in the last three days of a month is for the next one.
  const months = full.length
    ? full.map((month) => amountsOf(member, month, { from: shiftDays(month.from, -3), to: shiftDays(month.to, -3) }))
    : [amountsOf(member, recent, recent)];
  return [...Map.groupBy(months.flat(), keyOf).values()].flatMap(([part, ...others]) => {
    if (!part) return [];
    const paid = [part, ...others].map(({ cents }) => cents);
    const all = months.map((_, place) => paid[place] ?? 0);
    // Months without a rent or loan don't count, so that a new one has its whole amount.
    const is_fixed = isHousing(part) || part.category === roles.debt;
    const is_pay = earning.includes(part.category) || part.category === goalsRow;
    const cents = is_fixed ? middle(paid) : is_pay ? middle(all) : sum(all, Number) / months.length;
    // Rounded up, so that the same bills aren't over the budget.
    return { ...part, cents: Math.ceil(cents / 100) * 100 };
  });
}

/** The pay of a usual month. */
export function usualPay(member: Member): number {
  const earning = incomeIds(member);
  return sum(usualAmounts(member), ({ category, cents }) => (earning.includes(category) ? cents : 0));
}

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

/** Without a full month, a draft has what the member has stated. If they have stated nothing, it has the last 30 days. */
function firstAmounts(member: Member, lately: Draft[]): Draft[] {
  const [income, expenses] = [incomeOf(member), expensesOf(member).amount];
  const earning = incomeIds(member);
  const isPay = ({ category }: Draft): boolean => earning.includes(category);
  const pay = income === null ? lately.filter(isPay) : [{ category: roles.income, cents: whole(takeHome(income)) }];
  // What lenders ask for is known, even if the member has told us nothing.
  const is_stated = expenses !== null || !member.money.transactions.length;
  const spending = is_stated ? statedAmounts(member, expenses ?? 0) : lately.filter((part) => !isPay(part));
  return [...pay, ...spending];
}

/**
 * Drafts the budget from this month on: each category gets what it usually costs. Hidden categories get no amount, except for a
 * rent or mortgage.
 */
export function draftAmounts(member: Member): void {
  const { money } = member;
  const month = thisMonth();
  const usual = usualAmounts(member);
  const drafts = usualMonths(member).length ? usual : firstAmounts(member, usual);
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
