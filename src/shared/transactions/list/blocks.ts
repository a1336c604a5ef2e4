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

function blockOf(days: Day[]): Block {
  const count = days.reduce((sum, { rows }) => sum + rows.length, 0);
  return { key: days[0]?.rows[0]?.id ?? '', days, count };
}

/** Cuts the list into blocks. If it is sorted by day, a day is never divided, because it is one card. */
export function blocksOf(transactions: readonly TransactionRecord[], by_day = true): Block[] {
  const blocks: Block[] = [];
  let days: Day[] = [];
  let count = 0;
  for (const transaction of transactions) {
    const day = by_day ? transaction.transactionDatetime.slice(0, 10) : '';
    const same = days.at(-1)?.day === day;
    if (count >= (blocks.length ? enough : enough_first) && (!same || !by_day)) {
      blocks.push(blockOf(days));
      days = [];
      count = 0;
    }
    if (same && days.length) days.at(-1)?.rows.push(transaction);
    else days.push({ day, rows: [transaction] });
    count += 1;
  }
  return days.length ? [...blocks, blockOf(days)] : blocks;
}
