import type { TransactionRecord } from '../../../../contract/transactions.ts';

export interface Day {
  /** "YYYY-MM-DD"; empty if the list isn't sorted by day. */
  day: string;
  rows: TransactionRecord[];
}

/** A part of the list. Either all of it is rendered, or nothing. */
export interface Block {
  key: string;
  days: Day[];
  count: number;
}

/** Estimated heights in pixels, for blocks that haven't been rendered yet. */
const row_height = 65;
const day_height = 44;
export const heightOf = ({ count, days }: Block): number => count * row_height + days.length * day_height;

const enough = 12;
/** In pixels. The first block only fills what a phone has below the filters, because the page waits for it. */
const enough_first = 440;

/**
 * Cuts the list into blocks. If it is sorted by day, a day is never divided, because it is one card. It also stays in the
 * block where it was `before`: in another one, its rows would be new, and what was typed into an open row would be lost.
 */
export function blocksOf(
  transactions: readonly TransactionRecord[],
  by_day = true,
  before: readonly Block[] = [],
): Block[] {
  const known = new Map(before.flatMap(({ key, days }) => days.map(({ day }) => [day, key])));
  const blocks: Block[] = [];
  for (const transaction of transactions) {
    const day = by_day ? transaction.transactionDatetime.slice(0, 10) : '';
    let block = blocks.at(-1);
    const same = block?.days.at(-1)?.day === day;
    if (!block || !same || !by_day) {
      const key = by_day ? known.get(day) : undefined;
      const is_full = !block || (blocks.length > 1 ? block.count >= enough : heightOf(block) >= enough_first);
      if (!block || (key ? key !== block.key : is_full))
        blocks.push((block = { key: key ?? (day || transaction.id), days: [], count: 0 }));
    }
    const last = block.days.at(-1);
    if (last?.day === day) last.rows.push(transaction);
    else block.days.push({ day, rows: [transaction] });
    block.count += 1;
  }
  return blocks;
}
