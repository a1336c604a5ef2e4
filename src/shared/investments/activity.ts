import { type ActivityFields, activityKind, type ActivityKind, isTrade } from '../../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../../contract/transactions.ts';
import { shares } from './shares';

/** What is said of one activity, and what it must have. */

export type ActivityField = Exclude<keyof ActivityFields, 'investmentTransactionType'>;
type Typed = Pick<InvestmentTransaction, 'investmentTransactionType'> & Partial<InvestmentTransaction>;

/** Some banks call everything a split, and say beside it what it is. */
export function kindOf({ investmentTransactionType: told, type }: Typed): ActivityKind | null {
  const is_split = (text?: string): boolean => text?.toLowerCase() === 'split';
  return activityKind(type && is_split(told) && !is_split(type) ? type : told);
}

/** In the order of the form. Of a dividend some banks say what one share has paid. */
export function fieldsOf(kind: ActivityKind | null, { unitPrice }: Partial<ActivityFields> = {}): ActivityField[] {
  if (isTrade(kind)) return ['accountId', 'ticker', 'unitQuantity', 'unitPrice', 'transactionDatetime'];
  if (kind === 'Split')
    return ['accountId', 'ticker', 'sharesBefore', 'sharesAfter', 'unitPrice', 'transactionDatetime'];
  if (kind === 'Dividend' || kind === 'Return of capital')
    return ['accountId', 'ticker', 'amount', ...(unitPrice ? ['unitPrice' as const] : []), 'transactionDatetime'];
  return ['accountId', 'amount', 'transactionDatetime', 'description'];
}

/** How its price is called, in the form and when it is missing. */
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

/** What keeps it from being saved: an empty field, or a zero. */
export function errorsOf(one: ActivityFields, kind: ActivityKind | null, fields = fieldsOf(kind, one)): ActivityErrors {
  const all = { ...messages, unitPrice: priceTexts(kind).missing };
  return Object.fromEntries(fields.filter((key) => all[key] && !one[key]).map((key) => [key, all[key]]));
}

/** What the member wrote down is theirs to change; of what a bank says only the gaps. */
export const editableFields = (one: InvestmentTransaction): ActivityField[] =>
  fieldsOf(kindOf(one), one).filter(
    (key) => key !== 'ticker' && (one.userCreated || one[key] === null || one[key] === undefined || one[key] === ''),
  );

/** "Bought 42.25 shares". */
export function titleOf(one: InvestmentTransaction): string {
  const kind = kindOf(one);
  const count = one.unitQuantity ? ` ${shares(one.unitQuantity, 4)}` : '';
  if (kind === 'Buy') return `Bought${count}`;
  if (kind === 'Sell') return `Sold${count}`;
  if (kind === 'Reinvestment') return `Reinvested${count && ` in${count}`}`;
  const { investmentTransactionType: type } = one;
  return kind ?? type.charAt(0).toUpperCase() + type.slice(1).toLowerCase();
}

/** "QTMK • Quayside Total Market Fund". */
export const securityLine = ({ ticker, currencySymbol, securityName }: InvestmentTransaction): string =>
  [ticker || currencySymbol, securityName].filter(Boolean).join(' • ');
