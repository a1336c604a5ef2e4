import { dueOn, moved } from '../../../../contract/recurrence.ts';
import {
  type NewTransaction,
  type Priority,
  type Receipt,
  type Recurrence,
} from '../../../../contract/transactions.ts';
import type { RuleRecord } from '../../../../contract/rules.ts';
import type { CategoryItems, CategoryPair } from '../../money/queries';
import { name_length } from '../editing/edit-changes';

export type TransactionType = 'expense' | 'income' | 'transfer';

/** What the member has entered. */
export interface Input {
  /** "YYYY-MM-DD". */
  date: string;
  amount: number | null;
  transactionType: TransactionType;
  category: string | null;
  userSubcategoryId: number | null;
  userDisplayMerchantName: string;
  /** Empty until the member chooses one. */
  accountId: string;
  accountIdTo: string;
  /** Null until the member or a rule chooses it. */
  priority: Priority | null;
  labels: string[];
  note: string;
  attachments: Receipt[];
  /** How often the transaction repeats; null if it doesn't. */
  recurring: Recurrence | null;
}

export const emptyInput = (date: string): Input => ({
  date,
  amount: null,
  transactionType: 'expense',
  category: null,
  userSubcategoryId: null,
  userDisplayMerchantName: '',
  accountId: '',
  accountIdTo: '',
  priority: null,
  labels: [],
  note: '',
  attachments: [],
  recurring: null,
});

/** The schedule follows the date. While the date is being typed, neither is known. */
export const followDate = (now: Input, before: Input): Input =>
  now.date === before.date ? now : { ...now, recurring: now.recurring && moved(now.recurring, before.date, now.date) };

/** The schedule that the form suggests for a recurring payment: the one in its merchant's `rules`, if there is one. */
export function startSchedule(date: string, rules: readonly RuleRecord[]): Recurrence {
  const rule = rules.find((rule) => rule.subscription && rule.subscriptionFrequency && !rule.isInactive);
  if (!rule) return { subscriptionFrequency: 'MONTHLY', ...dueOn(date) };
  const { subscriptionFrequency, subscriptionDay, subscriptionWeekDay, subscriptionSemiMonthDays } = rule;
  const { startDate, endDate } = rule;
  return { subscriptionFrequency, subscriptionDay, subscriptionWeekDay, subscriptionSemiMonthDays, startDate, endDate };
}

/** The category until the member or a rule chooses another. For income it is "Income", if there is one. */
export const startCategory = (transactionType: TransactionType, items: CategoryItems): CategoryPair | undefined =>
  transactionType === 'income'
    ? Object.values(items)
        .flat()
        .find(([name]) => name.toLowerCase() === 'income')
    : undefined;

/**
 * Changes the type, and the category if the new type starts with one. An expense doesn't keep a category for income: it would
 * lower the income instead of counting as spending.
 */
export function setType(
  input: Input,
  transactionType: TransactionType,
  items: CategoryItems,
  isEarned: (category: number | null) => boolean,
): Input {
  const is_left = transactionType === 'expense' && isEarned(input.userSubcategoryId);
  const kept = is_left ? [null, null] : ([input.category, input.userSubcategoryId] as const);
  const [category, userSubcategoryId] = startCategory(transactionType, items) ?? kept;
  return { ...input, transactionType, category, userSubcategoryId };
}

/** The values that a rule has replaced. */
export type Replaced = Partial<Pick<Input, 'category' | 'userSubcategoryId' | 'priority' | 'labels'>>;
type Rule = Pick<RuleRecord, 'userSubcategoryId' | 'userSubcategoryName' | 'priority' | 'labels'>;

/** The values that a rule sets. -1 means that it sets no category. */
export const ruleValues = ({ userSubcategoryId: id, userSubcategoryName, priority, labels }: Rule): Replaced => ({
  ...(id > 0 && { category: userSubcategoryName ?? null, userSubcategoryId: id }),
  ...(priority && { priority }),
  ...(labels.length && { labels }),
});

export function applyRule(input: Input, rule: Rule): { input: Input; replaced: Replaced } {
  const values = ruleValues(rule);
  const replaced = Object.fromEntries((Object.keys(values) as (keyof Replaced)[]).map((key) => [key, input[key]]));
  return { input: { ...input, ...values }, replaced };
}

/** The account that is chosen at first: the one whose page the member is on, or the one that they used last. */
export const startAccount = (ids: readonly string[], page_account?: string, last_used?: string): string =>
  [page_account, last_used].find((id) => id !== undefined && ids.includes(id)) ?? '';

export type Errors = Partial<Record<keyof Input, string>>;

/** The errors by field. `lender` means that the member has to choose which debt is paid. Hidden fields are ignored. */
export function errorsOf(input: Input, lender: boolean): Errors {
  const is_transfer = input.transactionType === 'transfer';
  const paired = is_transfer || lender;
  const { userDisplayMerchantName: name, accountId, accountIdTo } = input;
  return {
    ...(!input.date && { date: 'Choose a date' }),
    ...(!input.amount && { amount: 'Enter an amount' }),
    ...(!accountId && { accountId: 'Choose an account' }),
    ...(!is_transfer && !input.userSubcategoryId && { userSubcategoryId: 'Choose a category' }),
    ...(!paired && !name.trim() && { userDisplayMerchantName: 'Enter a name' }),
    ...(!paired && name.length > name_length && { userDisplayMerchantName: `Use at most ${name_length} characters` }),
    ...(paired && !accountIdTo && { accountIdTo: is_transfer ? 'Choose where it went' : 'Choose a lender' }),
    ...(paired && accountIdTo && accountIdTo === accountId && { accountIdTo: 'Choose another account' }),
  };
}

/** `transfer` is the id of the transfer category, `other` the name of the other account, `priority` the usual one. */
export function payloadOf(
  input: Input,
  { transfer, lender, other, priority }: { transfer: number; lender: boolean; other: string; priority: Priority },
): Omit<NewTransaction, 'requestId'> {
  const is_transfer = input.transactionType === 'transfer';
  const paired = is_transfer || lender;
  return {
    transactionDatetime: `${input.date}T23:59:59`,
    amount: input.amount ?? 0,
    income: input.transactionType === 'income',
    userDisplayMerchantName: paired ? other : input.userDisplayMerchantName.trim(),
    userSubcategoryId: is_transfer ? transfer : (input.userSubcategoryId ?? 0),
    accountId: input.accountId,
    ...(paired && { accountIdTo: input.accountIdTo }),
    ...(input.transactionType === 'expense' && { priority: input.priority ?? priority }),
    labels: input.labels,
    note: input.note,
    ...(input.attachments.length && { attachments: input.attachments }),
    ...(input.recurring && { recurring: input.recurring }),
  };
}
