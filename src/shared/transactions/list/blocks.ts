import type { TransactionRecord } from '../../../../contract/transactions.ts';

export interface Day {
  /** "YYYY-MM-DD"; empty where the order isn't the one of the days. */
  day: string;
  rows: TransactionRecord[];
}

/** A stretch of the list that is drawn, or left out, as one. */
export interface Block {
  key: string;
  days: Day[];
  count: number;
}

const enough = 12;
/** The first one is what a phone shows at once. */
const enough_first = 7;

function blockOf(days: Day[]): Block {
  const count = days.reduce((sum, { rows }) => sum + rows.length, 0);
  return { key: days[0]?.rows[0]?.id ?? '', days, count };
}

/** Cut between days, so that a day is one card. Without days each block is one piece of the card. */
export function blocksOf(transactions: readonly TransactionRecord[], by_day = true): Block[] {
  const blocks: Block[] = [];
  let days: Day[] = [];
  let count = 0;
  for (const one of transactions) {
    const day = by_day ? one.transactionDatetime.slice(0, 10) : '';
    const same = days.at(-1)?.day === day;
    if (count >= (blocks.length ? enough : enough_first) && (!same || !by_day)) {
      blocks.push(blockOf(days));
      days = [];
      count = 0;
    }
    if (same && days.length) days.at(-1)?.rows.push(one);
    else days.push({ day, rows: [one] });
    count += 1;
  }
  return days.length ? [...blocks, blockOf(days)] : blocks;
}
