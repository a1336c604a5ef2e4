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

const enough = 12;
/** The first block is small: just enough rows to fill a phone's screen. */
const enough_first = 7;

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
      const is_full = !block || block.count >= (blocks.length > 1 ? enough : enough_first);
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
