import gas from '@phosphor-icons/core/regular/flame.svg';
import house from '@phosphor-icons/core/regular/house.svg';
import power from '@phosphor-icons/core/regular/lightning.svg';
import phone from '@phosphor-icons/core/regular/phone.svg';
import water from '@phosphor-icons/core/regular/drop.svg';
import type { BillAccount, BillKind } from '../../../../contract/credit-builder.ts';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatMoney } from '../../../shared/util/money';
import { counted } from '../../../shared/util/numbers';

const icons: Record<BillKind, string> = { RENT: house, TELCO: phone, WATER: water, POWER: power, GAS: gas };

/** The kinds of bills that can be added, with their labels. */
export const billKinds: readonly [label: string, kind: BillKind][] = [
  ['Rent', 'RENT'],
  ['Phone', 'TELCO'],
  ['Water', 'WATER'],
  ['Electric', 'POWER'],
  ['Gas', 'GAS'],
];

/** The kind for a name from the list of other bills, such as "rent". */
export const kindOf = (name: unknown): BillKind | null =>
  billKinds.find(([label, kind]) =>
    [label.toLowerCase(), kind.toLowerCase()].includes(String(name).toLowerCase()),
  )?.[1] ?? null;

export const getIconClassName = (accountType: string): string => icons[accountType as BillKind] ?? house;
export const billLabel = (name: string): string => (name === 'rent' ? 'Rent' : `${name} bill`);

export const billName = ({
  approvedDisplayName,
  qfDisplayMerchantNames,
}: Pick<BillAccount, 'approvedDisplayName' | 'qfDisplayMerchantNames'>): string =>
  approvedDisplayName || qfDisplayMerchantNames?.[0] || '';

export function lastPayment({
  lastPaymentAmount: amount,
  lastPaymentDate: date,
}: Pick<BillAccount, 'lastPaymentAmount' | 'lastPaymentDate'>): string {
  if (!amount) return date ? `Paid on ${date}` : '';
  return [formatMoney(cents(amount)), date].filter(Boolean).join(' • ');
}

export function reportedTime({
  firstReportedPaymentTs: first,
  lastReportedTs: last,
}: Pick<BillAccount, 'firstReportedPaymentTs' | 'lastReportedTs'>): string {
  const month = (time: number): string => DateToText(time, { shortM: true, noDate: true });
  if (first && last && month(first) !== month(last)) return `Reported from ${month(first)} to ${month(last)}`;
  if (last) return `Last reported in ${month(last)}`;
  return first ? `First reported in ${month(first)}` : '';
}

export const onTimeText = ({ totalOnTimePayments: count }: Pick<BillAccount, 'totalOnTimePayments'>): string =>
  count ? `${counted(count, 'on-time payment')} reported` : '';

/** Whether the service has ruled out that these payments are rent. If it doesn't know, they may be. */
export const isIneligibleForRent = (
  candidate: { eligibleForRent?: boolean | null } | null,
  kind: BillKind | null,
): boolean => kind === 'RENT' && candidate?.eligibleForRent != null && !candidate.eligibleForRent;

/**
 * The first five transactions, or all of them. With `prior`, the latest one is left out because it is shown separately.
 */
export const shownTransactions = <T>(transactions: readonly T[], prior: boolean, whole: boolean): readonly T[] =>
  transactions.slice(prior ? 1 : 0, whole ? undefined : 5);
