/*
 * Registers the calls that read and change a member's monthly budget. Months travel as YYYY-MM
 * text, so comparing them as strings also orders them by time. Lasting choices such as modes, row
 * orders and merchant moves are kept in `member.money.plan`, while the amounts are worked out in
 * the money modules. The history and transaction calls both get their entries through
 * `transactionsBehind`, which takes the same target fields.
 */
import type { TransactionRecord } from '../../contract/transactions.ts';
import { clearAmounts, setAmount, setIncomeAmount } from '../money/budget-amounts.ts';
import { draftAmounts, spreadAmounts } from '../money/budget-draft.ts';
import { assign, beginBuckets, bucketsIn } from '../money/budget-buckets.ts';
import {
  includeCard,
  keepBuckets,
  modeIn,
  periodOfMonth,
  restOfMonth,
  thisMonth,
  transactionsBehind,
} from '../money/budget-month.ts';
import { sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { shiftMonths, startOfMonth } from '../../contract/days.ts';
import type { Period } from '../../contract/periods.ts';
import { firstDay, isFull, isSaved, priorityOf, spent } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { savedBy } from '../money/goals.ts';
import { monthData } from '../money/budget-rows.ts';
import { on } from '../calls/registry.ts';
import { withNotes } from '../money/notes.ts';
import { exclude } from '../money/review.ts';
import { goalsRow, roles } from '../records/money-categories.ts';

// A month that isn't valid is replaced by the current one instead of being refused: "2024-12"
// passes, "2024-13" doesn't.
on('POST budget/month', 'viewer', ({ member, data: { yearMonth = thisMonth(), budgetingMode } }) =>
  monthData(member, /^\d{4}-(0[1-9]|1[0-2])$/.test(yearMonth) ? yearMonth : thisMonth(), budgetingMode),
);

on('POST budget/set-amount', 'editor', ({ member, data: { yearMonth, amount, ...target } }) => {
  const { userCategoryId: id, userSubcategoryId: part } = target;
  const is_simple = modeIn(member, thisMonth()) === 'BY_SIMPLE';
  // Only the income category as a whole, in the mode BY_SIMPLE, takes this path. With a
  // subcategory in the target, or in another mode, `setAmount` gets the full target.
  if (is_simple && id === roles.income && part === undefined) setIncomeAmount(member, yearMonth, amount);
  else setAmount(member, yearMonth, target, amount);
});

on('POST budget/set-budgeting-setting', 'editor', ({ member, data: { budgetingMode: mode, ...settings } }) => {
  const { plan } = member.money;
  const month = thisMonth();
  // Changes from earlier months stay in the list. One from this month or later is replaced, so
  // switching twice in 2024-05 leaves a single entry for 2024-05.
  if (mode) plan.modes = [...plan.modes.filter((change) => change.month < month), { month, mode }];
  // The new mode is already in the plan when the amounts are spread or the buckets begun.
  if (mode === 'BY_SUBCATEGORY') spreadAmounts(member);
  if (mode === 'BY_BUCKET') beginBuckets(member);
  // A setting that wasn't sent keeps its value, while a sent `false` is stored, because `??` only
  // skips null and undefined.
  for (const name of ['hideRemainIncome', 'hideRemainRest', 'showRemainingIncomeWaterFall'] as const)
    plan[name] = settings[name] ?? plan[name];
});

/** Puts the ids in `order` first. All others follow in their previous order. */
const joined = (order: number[], before: number[] = []): number[] => [
  ...order,
  ...before.filter((id) => !order.includes(id)),
];

on('POST budget/save-order', 'editor', ({ member: { money }, data: { order } }) => {
  // The sent order may be partial: [3, 1] over an earlier [1, 2, 3] gives [3, 1, 2], so no row
  // loses its place in the list.
  money.plan.order = joined(order, money.plan.order);
});

on('POST budget/save-bucket-order', 'editor', ({ member: { money }, data: { order } }) => {
  money.plan.bucketOrder = joined(order, money.plan.bucketOrder);
});

on('POST budget/regenerate-budget', 'editor', ({ member, data: { type } }) => {
  if (type) clearAmounts(member);
  else draftAmounts(member);
});

on('POST budget/line-history', 'viewer', ({ member, data: { yearMonth, ...target } }) => {
  // For a future month, the history ends with the current one.
  const last = yearMonth < thisMonth() ? yearMonth : thisMonth();
  const is_goal = target.userCategoryId === goalsRow;
  const first = firstDay(member, is_goal ? isSaved : undefined).slice(0, 7);
  // Twelve months, the oldest first: if `last` is 2024-05, they run from 2023-06 to 2024-05.
  const months = Array.from({ length: 12 }, (_, i) => shiftMonths(`${last}-01`, i - 11).slice(0, 7));
  // Decides the sign in `amount`: the sum of `spent` is negated for an income category.
  const earned = member.money.categories.some(
    (category) => category.userCategoryId === target.userCategoryId && category.income,
  );
  const amount = (month: string): number => {
    // A bucket has the same categories in all months here. Otherwise, a new one would have no history.
    const behind = transactionsBehind(member, yearMonth, target, periodOfMonth(month));
    if (is_goal) return savedBy(behind);
    return (earned ? -1 : 1) * sum(behind, spent);
  };
  // Months before the member's first day are left out instead of counting as zero.
  const known = months.filter((month) => month >= first);
  const history = known.map((month) => ({ date: `${month}-01`, value: amount(month) / 100 }));
  // Months without entries say nothing about spending, but nothing was saved in them.
  const isKnown = is_goal ? (month: string): boolean => month < startOfMonth(dayFromNow(0)) : isFull(member);
  // For the goals row, the running month is left out of the average, though it stays in the
  // history. For other rows, `isFull` decides. If nothing remains, the average is null, which also
  // avoids a division by zero.
  const full = history.filter(({ date }) => isKnown(date));
  return { history, average: full.length ? sum(full, ({ value }) => value) / full.length : null };
});

on('POST budget/line-transactions', 'viewer', ({ member, data: { yearMonth, ...target } }) => {
  const priorityIn = priorityOf(member);
  // The priority goes onto copies, so it isn't stored with the transactions, and sorting the
  // mapped list leaves the stored order alone.
  const newest_first = (period: Period): TransactionRecord[] =>
    withNotes(member.money, transactionsBehind(member, yearMonth, target, period))
      .map((transaction) => ({ ...transaction, priority: priorityIn(transaction) }))
      .sort((a, b) => b.transactionDatetime.localeCompare(a.transactionDatetime));
  return { transactions: newest_first(periodOfMonth(yearMonth)), upcoming: newest_first(restOfMonth(yearMonth)) };
});

on('POST budget/set-debt-inclusion', 'editor', ({ member, data: { accountId, include } }) => {
  includeCard(member, accountId, include);
  return { success: true };
});

on('POST budgeting/transactions/review/update-settings', 'editor', ({ member: { money }, data }) => {
  // The call has two forms, told apart by whether the field is present at all.
  if ('merchantName' in data) money.review = exclude(money.review, data.merchantName, data.excludeMerchant);
  else {
    const { requireMode, reviewOnly } = data;
    // The settings are replaced as a whole. The excluded merchants have to be carried over here or
    // they would be lost, and a `reviewOnly` that is missing or false disappears.
    money.review = {
      requireMode,
      excludedMerchants: money.review.excludedMerchants,
      ...(reviewOnly && { reviewOnly }),
    };
  }
  return money.review;
});

on(
  'POST budget/change-bucket',
  'editor',
  ({ member, data: { fromBucketId: from, toBucketId: to, merchantName: merchant, yearMonth: month } }) => {
    const { plan } = member.money;
    if (!bucketsIn(member, month).some(({ id }) => id === to)) refuse('This bucket no longer exists.');
    // The merchant must have a transaction in the source bucket in that month, so a request from
    // an outdated screen is refused before a move is recorded.
    if (
      !transactionsBehind(member, month, { userCategoryId: from }).some(
        (transaction) => transaction.userDisplayMerchantName === merchant,
      )
    )
      refuse('This merchant is in another bucket.');
    plan.moves = [...(plan.moves ?? []), { month, merchant, from, to }];
  },
);

on('POST budget/assign-category-to-bucket', 'editor', ({ member, data: { bucketId, userCategoryId } }) => {
  if (!member.money.plan.buckets.some(({ id }) => id === bucketId)) refuse('This bucket no longer exists.');
  // This runs before `assign`, so it still finds the buckets as they were before the change.
  keepBuckets(member);
  assign(member, userCategoryId, bucketId);
});
