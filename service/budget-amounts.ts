/*
 * Sets, clears and drafts the budgeted amounts of a holder, which are kept in one list, in cents,
 * by month, category and sometimes account. Single amounts are written through `put`, while
 * `clearAmounts` rebuilds the list itself. A draft first adds up what past months really came to,
 * then clears the current amounts and writes the averages; clearing any later would wipe out the
 * draft.
 */
import type { BudgetTarget } from '../contract/budget.ts';
import { amountsIn, budgetMonth, everything, keyOf, modeIn, thisMonth } from './budget-month.ts';
import { refuse } from './errors.ts';
import { shiftMonths } from './periods.ts';
import { roles } from './seed/money-categories.ts';
import type { BudgetAmount, Holder } from './seed/money-records.ts';

/**
 * In dollars, because it is compared before the conversion to cents.
 */
const highest = 999_999_999;

/** One amount for each part and month. */
function put({ money }: Holder, amount: BudgetAmount): void {
  const same = (one: BudgetAmount) => one.month === amount.month && keyOf(one) === keyOf(amount);
  money.budget = [...money.budget.filter((one) => !same(one)), amount];
}

export function setAmount(holder: Holder, month: string, target: BudgetTarget, amount: number): void {
  // The pattern comes first because months are compared as text, which gives the right order only
  // for the form YYYY-MM.
  if (!/^\d{4}-(0[1-9]|1[0-2])$/.test(month) || month < thisMonth()) refuse('A month that is over stays as it was.');
  if (!Number.isFinite(amount) || amount < 0 || amount > highest) refuse('Enter an amount of 0 or more.');
  const { userCategoryId: id = everything, userSubcategoryId: part, accountId: account } = target;
  const category = holder.money.categories.find(({ userCategoryId }) => userCategoryId === id);
  const known = part === undefined || category?.group.some(({ userCategoryId }) => userCategoryId === part);
  if ((id !== everything && !category) || !known) refuse('This category no longer exists.');

  // Rounding is needed because 19.99 * 100 is slightly less than 1999.
  const cents = Math.round(amount * 100);
  // Debt is budgeted by account, so this amount leaves those of the other accounts alone.
  if (id === roles.debt) return put(holder, { month, category: id, ...(account && { account }), cents });
  // An amount for the whole category takes the place of those for its parts.
  if (part === undefined)
    for (const { userCategoryId } of category?.group ?? [])
      if (amountsIn(holder.money.budget, month).get(keyOf({ category: userCategoryId }))?.cents)
        put(holder, { month, category: userCategoryId, cents: 0 });
  put(holder, { month, category: part ?? id, cents });
}

/** Clears the amounts from this month on. */
export function clearAmounts({ money }: Holder): void {
  const month = thisMonth();
  const held = [...amountsIn(money.budget, month).values()];
  // Entries for later months are dropped too; what holds this month gets an explicit 0.
  money.budget = [
    ...money.budget.filter((one) => one.month < month),
    ...held.map((one) => ({ ...one, month, cents: 0 })),
  ];
}

/** What the last three full months came to on average, in whole dollars. */
export function draftAmounts(holder: Holder): void {
  const month = thisMonth();
  const first = holder.money.transactions.at(-1)?.transactionDatetime.slice(0, 7) ?? month;
  // Months before the first transaction don't count. If it is now 2027-04 and the list ends in
  // 2027-02, only 03 and 02 remain, and the average is taken over two.
  const before = [1, 2, 3].map((back) => shiftMonths(`${month}-01`, -back).slice(0, 7)).filter((one) => one >= first);
  const sums = new Map<string, BudgetAmount>();
  for (const one of before) {
    const { income, lines } = budgetMonth(holder, one);
    for (const { category, account, actual } of [income, ...lines].flatMap(({ parts }) => parts)) {
      const known = sums.get(keyOf({ category, account }));
      sums.set(keyOf({ category, account }), {
        month,
        category,
        ...(account && { account }),
        cents: (known?.cents ?? 0) + actual,
      });
    }
  }
  clearAmounts(holder);
  // Somebody without a past begins with a budget of nothing, and fills it in.
  if (!sums.size) put(holder, { month, category: roles.income, cents: 0 });
  const by_part = modeIn(holder, month) === 'BY_SUBCATEGORY';
  const mains = new Map(
    holder.money.categories.flatMap((main) => main.group.map((one) => [one.userCategoryId, main.userCategoryId])),
  );
  const drafts = new Map<string, BudgetAmount>();
  for (const one of sums.values()) {
    // Unless the budget goes by parts, these are merged into their main category; amounts with an
    // account stay separate.
    const place = by_part || one.account ? one : { ...one, category: mains.get(one.category) ?? one.category };
    const cents = (drafts.get(keyOf(place))?.cents ?? 0) + one.cents;
    drafts.set(keyOf(place), { ...place, cents });
  }
  // Without past months there are no drafts either, so this never divides by 0. For 22,550 cents
  // in two months, 112.75 dollars become 113, stored as 11,300; a negative average becomes 0.
  for (const one of drafts.values())
    put(holder, { ...one, cents: Math.max(0, Math.round(one.cents / before.length / 100) * 100) });
  if (modeIn(holder, month) === 'BY_SIMPLE') {
    // Reads back the amounts just written, so it has to come after them. Income isn't among the
    // lines and stays out of the total.
    const { lines } = budgetMonth(holder, month, 'BY_CATEGORY');
    put(holder, { month, category: everything, cents: lines.reduce((sum, one) => sum + one.budgeted, 0) });
  }
}
