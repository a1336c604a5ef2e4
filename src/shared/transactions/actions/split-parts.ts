import type { SplitPart, TransactionRecord } from '../../../../contract/transactions.ts';

/** A part while it is edited. */
export interface Part extends SplitPart {
  /** Tells the parts apart while some have no id yet. */
  key: string;
  userSubcategoryName: string;
}

const cents = (amount: number): number => Math.round(amount * 100);

export const partOf = (item: TransactionRecord, amount = 0): Part => ({
  key: crypto.randomUUID(),
  userDisplayMerchantName: item.userDisplayMerchantName,
  userSubcategoryId: item.userSubcategoryId,
  userSubcategoryName: item.userSubcategoryName,
  accountIdTo: item.accountIdTo,
  accountIdFrom: item.accountIdFrom,
  amount,
});

/** In cents; below 0 when the parts come to more than the whole. */
export const amountRemaining = (whole: number, parts: readonly Pick<Part, 'amount'>[]): number =>
  cents(whole) - parts.reduce((sum, { amount }) => sum + cents(amount), 0);

/** Of two parts the other one takes what is left; without an amount here it has none either. */
export function setAmount(whole: number, parts: readonly Part[], at: number, amount: number): Part[] {
  const rest = amount === 0 ? 0 : Math.max(0, cents(whole) - cents(amount)) / 100;
  return parts.map((part, i) => {
    if (i === at) return { ...part, amount };
    return parts.length === 2 ? { ...part, amount: rest } : part;
  });
}

/** What is wrong, as a text, and with which part; -1 is for all together. */
export function problemOf(whole: number, parts: readonly Part[]): { text: string; at: number } | null {
  const none = parts.findIndex(({ amount }) => !(amount > 0));
  const unnamed = parts.findIndex(({ userDisplayMerchantName: name }) => !name.trim() || name.length > 100);
  if (parts.length < 2) return { text: 'Split it into at least two parts.', at: -1 };
  if (none >= 0) return { text: 'Each part needs an amount.', at: none };
  if (unnamed >= 0) return { text: 'Each part needs a name of at most 100 characters.', at: unnamed };
  if (amountRemaining(whole, parts) !== 0) return { text: 'The parts have to make up the whole amount.', at: -1 };
  return null;
}

/** What travels. */
export const payloadOf = (part: Part): SplitPart => ({
  id: part.id,
  userDisplayMerchantName: part.userDisplayMerchantName,
  userSubcategoryId: part.userSubcategoryId,
  amount: part.amount,
  accountIdTo: part.accountIdTo,
  accountIdFrom: part.accountIdFrom,
});
