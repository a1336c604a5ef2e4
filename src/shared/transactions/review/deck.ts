import type { TransactionRecord } from '../../../../contract/transactions.ts';

/** A card that is dragged this many pixels is confirmed or skipped when it is released. */
export const far = 150;

export interface Pulled {
  xOffset: number;
  /** In degrees. */
  rotation: number;
  /** From 0 to 1. At 1, releasing the card confirms or skips it. */
  share: number;
}

export function pulled(deltaX: number): Pulled {
  const xOffset = Math.max(-far, Math.min(far, deltaX));
  return { xOffset, rotation: -xOffset / 20, share: Math.abs(xOffset) / far };
}

/** Dragging to the right confirms the transaction, dragging to the left skips it. */
export const decided = (deltaX: number): 'confirm' | 'skip' | null =>
  deltaX >= far ? 'confirm' : deltaX <= -far ? 'skip' : null;

/** The transactions that are still to be reviewed. The first one is on the card. */
export type Deck = readonly TransactionRecord[];

/** Removes the first transaction. With `merchant`, removes all from the same merchant. */
export const withoutFirst = ([first, ...rest]: Deck, merchant = false): Deck =>
  merchant ? rest.filter(({ merchantName }) => merchantName !== first?.merchantName) : rest;
