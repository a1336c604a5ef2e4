import { type ActivityFields, activityKind, type ActivityKind, isTrade } from '../../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { amountText } from '../transactions/row/row-texts';
import { shares } from './shares';

/** Rules for the fields of an investment activity, and how it is described. */

export type ActivityField = Exclude<keyof ActivityFields, 'investmentTransactionType'>;
/** What the form holds: a day without its time, and nothing instead of $0. */
export type ActivityInput = Omit<ActivityFields, 'amount'> & { amount: number | null };
type Typed = Pick<InvestmentTransaction, 'investmentTransactionType'> & Partial<InvestmentTransaction>;

/** Some banks report every activity as a split. The real kind is then in `type`. */
export function kindOf({ investmentTransactionType: reported, type }: Typed): ActivityKind | null {
  const is_split = (text?: string): boolean => text?.toLowerCase() === 'split';
  return activityKind(type && is_split(reported) && !is_split(type) ? type : reported);
}

/**
 * The fields of an activity, in the order of the form. A dividend has a price per share only if the bank reports it.
 */
export function fieldsOf(kind: ActivityKind | null, { unitPrice }: Partial<ActivityInput> = {}): ActivityField[] {
  if (isTrade(kind)) return ['accountId', 'ticker', 'unitQuantity', 'unitPrice', 'transactionDatetime'];
  if (kind === 'Split')
    return ['accountId', 'ticker', 'sharesBefore', 'sharesAfter', 'unitPrice', 'transactionDatetime'];
  if (kind === 'Dividend' || kind === 'Return of capital')
    return ['accountId', 'ticker', 'amount', ...(unitPrice ? ['unitPrice' as const] : []), 'transactionDatetime'];
  return ['accountId', 'amount', 'transactionDatetime', 'description'];
}

export const inputOf = (activity: ActivityFields): ActivityInput => ({
  accountId: activity.accountId,
  investmentTransactionType: activity.investmentTransactionType,
  transactionDatetime: activity.transactionDatetime.slice(0, 10),
  ticker: activity.ticker,
  amount: activity.amount || null,
  unitQuantity: activity.unitQuantity,
  unitPrice: activity.unitPrice,
  sharesBefore: activity.sharesBefore,
  sharesAfter: activity.sharesAfter,
  description: activity.description,
});

/** What is sent of the form. The member only chooses a day, so the time is always the end of that day. */
export const dataOf = ({
  amount,
  transactionDatetime: day,
  ...rest
}: Partial<ActivityInput>): Partial<ActivityFields> => ({
  ...rest,
  ...(amount && { amount }),
  ...(day && { transactionDatetime: `${day}T23:59:59` }),
});

/** The label of the price field, and the message if it is empty. */
export function priceTexts(kind: ActivityKind | null): { label: string; missing: string } {
  if (kind === 'Split') return { label: 'Price After Split', missing: '' };
  if (kind === 'Dividend') return { label: 'Dividend per Share', missing: 'Please enter dividend per share.' };
  if (kind === 'Return of capital') return { label: 'Return per Share', missing: 'Please enter return per share.' };
  return { label: 'Price per Share', missing: 'Please enter price.' };
}

const messages: Partial<Record<ActivityField, string>> = {
  accountId: 'Please enter account.',
  ticker: 'Please enter symbol.',
  amount: 'Please enter amount.',
  unitQuantity: 'Please enter share.',
  sharesBefore: 'Please enter shares before.',
  sharesAfter: 'Please enter shares after.',
  transactionDatetime: 'Please enter date.',
};

/** The errors that prevent saving: fields that are empty or zero. */
export function errorsOf(
  activity: ActivityInput,
  kind: ActivityKind | null,
  fields = fieldsOf(kind, activity),
): Partial<Record<ActivityField, string>> {
  const all = { ...messages, unitPrice: priceTexts(kind).missing };
  return Object.fromEntries(fields.filter((key) => all[key] && !activity[key]).map((key) => [key, all[key]]));
}

/** Members can change everything in activities that they added, but only empty fields in those from a bank. */
export const editableFields = (activity: InvestmentTransaction): ActivityField[] =>
  fieldsOf(kindOf(activity), activity).filter(
    (key) =>
      key !== 'ticker' &&
      (activity.userCreated || activity[key] === null || activity[key] === undefined || activity[key] === ''),
  );

/** Such as "Bought 42.25 shares". */
export function titleOf(activity: InvestmentTransaction): string {
  const kind = kindOf(activity);
  const count = activity.unitQuantity ? ` ${shares(activity.unitQuantity, 4)}` : '';
  if (kind === 'Buy') return `Bought${count}`;
  if (kind === 'Sell') return `Sold${count}`;
  if (kind === 'Reinvestment') return `Reinvested${count && ` in${count}`}`;
  const { investmentTransactionType: type } = activity;
  return kind ?? type.charAt(0).toUpperCase() + type.slice(1).toLowerCase();
}

/** The amount with its sign. Empty for a split, which doesn't move money. */
export const amountOf = (activity: InvestmentTransaction): string => (activity.amount ? amountText(activity) : '');

/** Such as "QTMK • Quayside Total Market Fund". */
export const securityLine = ({ ticker, currencySymbol, securityName }: InvestmentTransaction): string =>
  [...new Set([ticker || currencySymbol, securityName])].filter(Boolean).join(' • ');
