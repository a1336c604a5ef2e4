import type { BudgetingMode, BudgetTarget } from '../../contract/budget.ts';
import type { CategoryRecord } from '../../contract/categories.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { bucketOf, bucketsIn, categoriesIn, isBucket, movedTo } from './budget-buckets.ts';
import { dayFromNow } from '../core/clock.ts';
import type { Period } from '../../contract/periods.ts';
import { centsOf, sum } from '../core/cents.ts';
import { accountId, accountsOf, everyAccount, isOwed, nameOf } from '../figures/account.ts';
import { balance } from '../figures/balances.ts';
import { counts, dayOf, inPeriod, knowsPurchases, spent } from '../figures/spending.ts';
import { everyGoal, isSavings, movedIn, savedBy } from './goals.ts';
import { goalsRow, roles } from '../records/money-categories.ts';
import type { BudgetAmount, Goal } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { dateOf, endOfMonth, shiftMonths } from '../../contract/days.ts';

/** A part of a budget line: a subcategory, a merchant, or the payments to one account. Amounts are in cents. */
export interface BudgetPart {
  category: number;
  account?: string;
  /** Set if the part is a merchant. `category` is then the id of its category or bucket. */
  merchant?: string;
  name: string;
  /** Whether this is a linked credit card. */
  isCard: boolean;
  /** Set if the member has hidden or deleted the subcategory. It is only listed while there is something in it. */
  isHidden?: boolean;
  budgeted: number;
  actual: number;
}

export interface BudgetLine {
  category: Pick<CategoryRecord, 'userCategoryId' | 'userCategoryName' | 'icon' | 'isHidden' | 'isDeleted'> &
    Partial<Pick<CategoryRecord, 'iconColor' | 'income' | 'mixed'>>;
  parts: BudgetPart[];
  budgeted: number;
  actual: number;
}

export interface BudgetMonth {
  /** "YYYY-MM". */
  month: string;
  /** The income categories, the main one first. */
  income: BudgetLine[];
  earned: { budgeted: number; actual: number };
  /** The expenses, by category or bucket. */
  lines: BudgetLine[];
  /** The money that is put aside for goals. */
  goals: BudgetLine;
  /** Payments to linked cards. They don't count as expenses, because the purchases with these cards are in `lines`. */
  cards: BudgetPart[];
  budgeted: number;
  actual: number;
  leftToSpend: number;
  /** `leftToSpend` divided by the remaining days, including today. */
  leftToSpendPerDay: number;
}

/** The category id for all spending together, which the simple budget uses. */
export const everything = 0;

export const thisMonth = (): string => dayFromNow(0).slice(0, 7);

export const keyOf = ({ category, account = '' }: Pick<BudgetAmount, 'category' | 'account'>): string =>
  `${category} ${account}`;

/** The amounts that apply in a month: for each part of the budget, the newest one up to then. */
export function amountsIn(all: BudgetAmount[], month: string): Map<string, BudgetAmount> {
  const known = all.filter((amount) => amount.month <= month).sort((a, b) => a.month.localeCompare(b.month));
  return new Map(known.map((amount) => [keyOf(amount), amount]));
}

/** Whether the member had a budget by this month. What is put aside for goals can have amounts from before. */
export const hadBudget = ({ money }: Member, month: string): boolean =>
  money.budget.some((amount) => amount.category !== goalsRow && amount.month <= month);

export const modeIn = ({ money: { plan } }: Member, month: string): BudgetingMode =>
  plan.modes.findLast((change) => change.month <= month)?.mode ?? 'BY_CATEGORY';

/** The linked cards whose payments count as spending in a month, at the member's wish. */
const cardsIn = ({ money: { plan } }: Member, month: string): string[] =>
  plan.cards.findLast((choice) => choice.month <= month)?.accounts ?? [];

/** Sets whether payments to a linked card count as spending, from this month on. */
export function includeCard(member: Member, account: string, include: boolean): void {
  const month = thisMonth();
  const { plan } = member.money;
  const others = cardsIn(member, month).filter((other) => other !== account);
  const accounts = include ? [...others, account] : others;
  plan.cards = [...plan.cards.filter((choice) => choice.month < month), { month, accounts }];
}

/** Before the buckets change, this keeps them for the months that are over, if any of these had a budget by bucket. */
export function keepBuckets(member: Member): void {
  const { plan } = member.money;
  const until = shiftMonths(`${thisMonth()}-01`, -1).slice(0, 7);
  const earlier = plan.earlierBuckets ?? [];
  const were_used = plan.modes.some(({ month, mode }) => month <= until && mode === 'BY_BUCKET');
  if (!were_used || earlier.at(-1)?.until === until) return;
  plan.earlierBuckets = [...earlier, { until, buckets: structuredClone(plan.buckets) }];
}

/** A month, but not beyond today. */
export function periodOfMonth(month: string): Period {
  const today = dayFromNow(0);
  const end = endOfMonth(month);
  return { from: `${month}-01`, to: today < end ? today : end };
}

/** The part of a month that is after today. For past months, the period is empty: it ends before it begins. */
export function restOfMonth(month: string): Period {
  const [first, tomorrow] = [`${month}-01`, dayFromNow(1)];
  return { from: first > tomorrow ? first : tomorrow, to: endOfMonth(month) };
}

/** The part of the budget that a transaction belongs to: debt payments by account, all others by subcategory. */
const placeOf = (transaction: TransactionRecord): Pick<BudgetAmount, 'category' | 'account'> =>
  transaction.userCategoryId === roles.debt
    ? { category: roles.debt, account: transaction.accountIdTo }
    : { category: transaction.userSubcategoryId };

/**
 * The transactions of a period that count in the budget, by the part of the budget. Payments to linked cards do if the member wants
 * that in the period's last month.
 */
export function countedBy(member: Member, period: Period): Map<string, TransactionRecord[]> {
  const counted = inPeriod(member, period).filter(counts(member));
  const parts = Map.groupBy(counted, (transaction) => keyOf(placeOf(transaction)));
  const included = cardsIn(member, period.to.slice(0, 7));
  for (const [account, payments] of cardPayments(member, period))
    if (included.includes(account)) parts.set(keyOf({ category: roles.debt, account }), payments);
  return parts;
}

/** The payments to cards whose purchases are known, by account. */
function cardPayments(member: Member, period: Period): Map<string, TransactionRecord[]> {
  const isKnown = knowsPurchases(member);
  const paid = inPeriod(member, period).filter(
    (payment) =>
      payment.accountIdTo && isKnown(payment.accountIdTo, dayOf(payment)) && !payment.ignored && !payment.isSplit,
  );
  return Map.groupBy(paid, ({ accountIdTo = '' }) => accountIdTo);
}

/** The transactions that make up the actual amount of a budget line. */
export function transactionsBehind(
  member: Member,
  month: string,
  target: BudgetTarget,
  period = periodOfMonth(month),
): TransactionRecord[] {
  const { userCategoryId: id = everything, userSubcategoryId: part, accountId: account, merchantName } = target;
  const counted = countedBy(member, period);
  if (id === roles.debt && part !== undefined)
    return counted.get(keyOf({ category: id, account })) ?? cardPayments(member, period).get(account ?? '') ?? [];
  if (id === roles.debt) return [...counted].flatMap(([key, list]) => (key.startsWith(`${id} `) ? list : []));
  const all = [...counted.values()].flat();
  if (id === goalsRow)
    return everyGoal(member)
      .filter((goal) => isSavings(goal) && (target.goalId === undefined || goal.id === target.goalId))
      .flatMap((goal) => movedIn(member, goal, period));
  if (!isBucket(id))
    return all.filter(
      (transaction) =>
        transaction.userCategoryId === id &&
        (merchantName === undefined
          ? part === undefined || transaction.userSubcategoryId === part
          : transaction.userDisplayMerchantName === merchantName),
    );
  return all.filter((transaction) => {
    const to = movedTo(member, transaction);
    if (merchantName !== undefined) return to === id && transaction.userDisplayMerchantName === merchantName;
    if (part !== undefined) return !to && transaction.userCategoryId === part;
    return (to ?? bucketOf(member, transaction.userCategoryId, month)?.id) === id;
  });
}

const total = (list: readonly { budgeted: number; actual: number }[], field: 'budgeted' | 'actual'): number =>
  list.reduce((sum, entry) => sum + entry[field], 0);

/** One part for each merchant, the largest first. For income, `sign` is -1. */
function merchantParts(category: number, transactions: TransactionRecord[], sign = 1): BudgetPart[] {
  return [...Map.groupBy(transactions, (transaction) => transaction.userDisplayMerchantName)]
    .map(([merchant, list]) => ({
      category,
      merchant,
      name: merchant,
      isCard: false,
      budgeted: 0,
      actual: sign * sum(list, spent),
    }))
    .sort((a, b) => b.actual - a.actual);
}

/** Lists the merchants in each category. Budgeted amounts still belong to the whole category. */
const byMerchant = (lines: BudgetLine[], counted: TransactionRecord[]): BudgetLine[] =>
  lines.map((line) => {
    const { userCategoryId: id, income } = line.category;
    if (id === roles.debt) return line;
    const own = counted.filter((transaction) => transaction.userCategoryId === id);
    return { ...line, parts: merchantParts(id, own, income ? -1 : 1) };
  });

/** Groups the lines by bucket. A bucket without an amount of its own gets the sum of its categories. */
function byBucket(
  member: Member,
  month: string,
  lines: BudgetLine[],
  set: Map<string, BudgetAmount>,
  counted: TransactionRecord[],
): BudgetLine[] {
  const taken = new Set<BudgetLine>();
  const moved = Map.groupBy(counted, (transaction) => movedTo(member, transaction));

  const made = bucketsIn(member, month).map((bucket): BudgetLine => {
    const ids = categoriesIn(member, bucket, month);
    const own = lines.filter(({ category }) => ids.includes(category.userCategoryId));
    own.forEach((line) => taken.add(line));
    const categories = own.map(({ category, budgeted }) => ({
      category: category.userCategoryId,
      name: category.userCategoryName,
      isCard: false,
      budgeted,
      actual: sum(
        (moved.get(undefined) ?? []).filter((transaction) => transaction.userCategoryId === category.userCategoryId),
        spent,
      ),
    }));
    const parts = [
      ...categories.filter(({ actual }, i) => actual || !(own[i]?.category.isHidden || own[i]?.category.isDeleted)),
      ...merchantParts(bucket.id, moved.get(bucket.id) ?? []),
    ];
    return {
      category: {
        userCategoryId: bucket.id,
        userCategoryName: bucket.name,
        icon: 'tag',
        isHidden: false,
        isDeleted: false,
      },
      parts,
      budgeted: set.get(keyOf({ category: bucket.id }))?.cents ?? total(own, 'budgeted'),
      actual: total(parts, 'actual'),
    };
  });
  return [...made, ...lines.filter((line) => !taken.has(line))];
}

/** What a goal with a fixed monthly amount asks for, in cents. */
export const monthlyOf = ({ goalType, goalAmount }: Pick<Goal, 'goalType' | 'goalAmount'>): number =>
  goalType === 'INDEFINITE_GOAL' ? centsOf(goalAmount) : 0;

/**
 * The line for goals. A goal with a fixed monthly amount is budgeted with it, unless the member has set another one. A
 * deleted goal is still part of the months before that, and any goal of the months in which money was moved for it.
 */
function goalsLine(member: Member, month: string, set: Map<string, BudgetAmount>, period: Period): BudgetLine {
  const moved = (goal: Goal): TransactionRecord[] => movedIn(member, goal, period);
  const runs = ({ startDate, endedOn }: Goal & { endedOn?: string }): boolean =>
    startDate.slice(0, 7) <= month && (!endedOn || month < endedOn.slice(0, 7));
  const parts = everyGoal(member)
    .filter((goal) => isSavings(goal) && (runs(goal) || moved(goal).length > 0))
    .map((goal): BudgetPart => {
      const place = { category: goalsRow, account: String(goal.id) };
      return {
        ...place,
        name: goal.name,
        isCard: false,
        budgeted: set.get(keyOf(place))?.cents ?? (runs(goal) ? monthlyOf(goal) : 0),
        actual: savedBy(moved(goal)),
      };
    });
  return {
    category: {
      userCategoryId: goalsRow,
      userCategoryName: 'Goals',
      icon: 'target',
      isHidden: false,
      isDeleted: false,
    },
    parts,
    budgeted: total(parts, 'budgeted'),
    actual: total(parts, 'actual'),
  };
}

/** The debts that can get an amount before anything is paid on them. Most members pay their mortgage as "Home". */
function payable(member: Member): string[] {
  const isKnown = knowsPurchases(member);
  return accountsOf(member)
    .filter((account) => isOwed(account) && account.Key !== 'home' && !account.isCreditBuilderReportAccount)
    .filter((account) => !isKnown(accountId(account), dayFromNow(0)) && balance(member, account) > 0)
    .map(accountId);
}

export function budgetMonth(
  member: Member,
  month: string,
  mode = modeIn(member, month),
  period = periodOfMonth(month),
): BudgetMonth {
  const included = cardsIn(member, month);
  const isKnown = knowsPurchases(member);
  // While payments to a card don't count, nor does an amount from before its purchases were known.
  const set = new Map(
    [...amountsIn(member.money.budget, month)].filter(
      ([, { account }]) => !account || included.includes(account) || !isKnown(account, period.from),
    ),
  );
  const counted = countedBy(member, period);
  const accounts = new Map(everyAccount(member).map((account) => [accountId(account), nameOf(account)]));
  const open = new Set(accountsOf(member).map(accountId));

  const part = (place: Pick<BudgetAmount, 'category' | 'account'>, name: string, sign = 1): BudgetPart => ({
    ...place,
    name,
    isCard: included.includes(place.account ?? ''),
    budgeted: set.get(keyOf(place))?.cents ?? 0,
    actual: sum(counted.get(keyOf(place)) ?? [], (transaction) => sign * spent(transaction)),
  });
  const parts = ({ userCategoryId: id, group, income }: CategoryRecord): BudgetPart[] => {
    if (id !== roles.debt)
      return group.map((category) => ({
        ...part({ category: category.userCategoryId }, category.userCategoryName, income ? -1 : 1),
        isHidden: category.isHidden || category.isDeleted,
      }));
    // A loan that is repaid only has a line while there is something in it.
    const budgeted = [...set].filter(([, { cents, account = '' }]) => cents || open.has(account));
    const used = [...budgeted.map(([key]) => key), ...counted.keys()].filter((key) => key.startsWith(`${id} `));
    // Payments to an unknown lender may belong to one of the other debts.
    const is_clear = month >= thisMonth() && !used.includes(keyOf({ category: id }));
    const others = is_clear ? payable(member).map((account) => keyOf({ category: id, account })) : [];
    return [...new Set([...used, ...others])].map((key) => {
      const account = key.slice(`${id} `.length);
      return part({ category: id, ...(account && { account }) }, accounts.get(account) ?? 'Other Debts');
    });
  };
  const lines = member.money.categories
    .filter(({ userCategoryId }) => userCategoryId !== roles.transfer)
    .map((category): BudgetLine => {
      const all = parts(category);
      return { category, parts: all, budgeted: total(all, 'budgeted'), actual: total(all, 'actual') };
    });
  const all = [...counted.values()].flat();
  const shown = mode === 'BY_MERCHANT' ? byMerchant(lines, all) : lines;
  const income = shown.filter(({ category }) => category.income);
  const spending = shown.filter(({ category }) => !category.income);

  const grouped = mode === 'BY_BUCKET' ? byBucket(member, month, spending, set, all) : spending;
  const simple = mode === 'BY_SIMPLE' ? set.get(keyOf({ category: everything }))?.cents : undefined;
  const [budgeted, actual] = [simple ?? total(grouped, 'budgeted'), total(grouped, 'actual')];
  const today = dayFromNow(0);
  const days = dateOf(endOfMonth(month)) - (today.startsWith(month) ? dateOf(today) - 1 : 0);
  return {
    month,
    income,
    earned: { budgeted: total(income, 'budgeted'), actual: total(income, 'actual') },
    lines: grouped,
    goals: goalsLine(member, month, set, period),
    cards: [...cardPayments(member, period)]
      .filter(([account]) => !included.includes(account))
      .map(([account, paid]) => ({
        category: roles.debt,
        account,
        name: accounts.get(account) ?? '',
        isCard: true,
        budgeted: 0,
        actual: sum(paid, spent),
      })),
    budgeted,
    actual,
    leftToSpend: budgeted - actual,
    leftToSpendPerDay: Math.max(0, Math.floor((budgeted - actual) / days)),
  };
}
