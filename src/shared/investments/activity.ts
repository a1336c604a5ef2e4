import { type ActivityFields, activityKind, type ActivityKind, isTrade } from '../../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { amountText } from '../transactions/row/row-texts';
import { shares } from './shares';

/** Rules for the fields of an investment activity, and how it is described. */

export type ActivityField = Exclude<keyof ActivityFields, 'investmentTransactionType'>;
type Typed = Pick<InvestmentTransaction, 'investmentTransactionType'> & Partial<InvestmentTransaction>;

/** Some banks report every activity as a split. The real kind is then in `type`. */
export function kindOf({ investmentTransactionType: reported, type }: Typed): ActivityKind | null {
  const is_split = (text?: string): boolean => text?.toLowerCase() === 'split';
  return activityKind(type && is_split(reported) && !is_split(type) ? type : reported);
}

/**
 * The fields of an activity, in the order of the form. A dividend has a price per share only if the bank reports it.
 */
export function fieldsOf(kind: ActivityKind | null, { unitPrice }: Partial<ActivityFields> = {}): ActivityField[] {
  if (isTrade(kind)) return ['accountId', 'ticker', 'unitQuantity', 'unitPrice', 'transactionDatetime'];
  if (kind === 'Split')
    return ['accountId', 'ticker', 'sharesBefore', 'sharesAfter', 'unitPrice', 'transactionDatetime'];
  if (kind === 'Dividend' || kind === 'Return of capital')
    return ['accountId', 'ticker', 'amount', ...(unitPrice ? ['unitPrice' as const] : []), 'transactionDatetime'];
  return ['accountId', 'amount', 'transactionDatetime', 'description'];
}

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

export type ActivityErrors = Partial<Record<ActivityField, string>>;

/** The errors that prevent saving: fields that are empty or zero. */
export function errorsOf(
  activity: ActivityFields,
  kind: ActivityKind | null,
  fields = fieldsOf(kind, activity),
): ActivityErrors {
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
