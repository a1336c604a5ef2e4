import type { SplitPart, TransactionRecord } from '../../../../contract/transactions.ts';
import { addDollars, cents } from '../../util/money';

/** A part of a split transaction while it is being edited. */
export interface Part extends SplitPart {
  /** Identifies the part, because new parts have no id yet. */
  key: string;
  userSubcategoryName: string;
}

export const partOf = (item: TransactionRecord, amount = 0): Part => ({
  key: crypto.randomUUID(),
  userDisplayMerchantName: item.userDisplayMerchantName,
  userSubcategoryId: item.userSubcategoryId,
  userSubcategoryName: item.userSubcategoryName,
  accountIdTo: item.accountIdTo,
  accountIdFrom: item.accountIdFrom,
  amount,
});

/** What is left for other parts, in cents. Negative if the parts add up to more than the whole. */
export const amountRemaining = (whole: number, parts: readonly Pick<Part, 'amount'>[]): number =>
  cents(whole) - parts.reduce((sum, { amount }) => sum + cents(amount), 0);

/**
 * Changes the amount of a part. If there are two parts, the other one gets the rest; if this amount is 0, so is the
 * other one.
 */
export function setAmount(whole: number, parts: readonly Part[], at: number, amount: number): Part[] {
  const rest = amount === 0 ? 0 : Math.max(0, addDollars(whole, -amount));
  return parts.map((part, i) => {
    if (i === at) return { ...part, amount };
    return parts.length === 2 ? { ...part, amount: rest } : part;
  });
}

/** The first error, with the index of its part; -1 if it concerns all parts. */
export function problemOf(whole: number, parts: readonly Part[]): { text: string; at: number } | null {
  const none = parts.findIndex(({ amount }) => !(amount > 0));
  const unnamed = parts.findIndex(({ userDisplayMerchantName: name }) => !name.trim() || name.length > 100);
  if (parts.length < 2) return { text: 'Split it into at least two parts.', at: -1 };
  if (none >= 0) return { text: 'Each part needs an amount.', at: none };
  if (unnamed >= 0) return { text: 'Each part needs a name of at most 100 characters.', at: unnamed };
  if (amountRemaining(whole, parts) !== 0) return { text: 'The parts must add up to the full amount.', at: -1 };
  return null;
}

/** The fields that are sent to the service. */
export const payloadOf = (part: Part): SplitPart => ({
  id: part.id,
  userDisplayMerchantName: part.userDisplayMerchantName,
  userSubcategoryId: part.userSubcategoryId,
  amount: part.amount,
  accountIdTo: part.accountIdTo,
  accountIdFrom: part.accountIdFrom,
});
