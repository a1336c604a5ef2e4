import type { TransactionRecord } from '../../../../contract/transactions.ts';

/** Pixels after which letting go decides. */
export const far = 150;

export interface Pulled {
  xOffset: number;
  /** Degrees. */
  rotation: number;
  /** 1 where letting go decides. */
  share: number;
}

export function pulled(deltaX: number): Pulled {
  const xOffset = Math.max(-far, Math.min(far, deltaX));
  return { xOffset, rotation: -xOffset / 20, share: Math.abs(xOffset) / far };
}

/** To the right it is confirmed, to the left left for later. */
export const decided = (deltaX: number): 'confirm' | 'skip' | null =>
  deltaX >= far ? 'confirm' : deltaX <= -far ? 'skip' : null;

/** What is still to be looked at. The first is on the card. */
export type Deck = readonly TransactionRecord[];

/** Without the first, and on demand without all from the same merchant. */
export const withoutFirst = ([first, ...rest]: Deck, merchant = false): Deck =>
  merchant ? rest.filter(({ merchantName }) => merchantName !== first?.merchantName) : rest;
