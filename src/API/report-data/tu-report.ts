/*
 * Gives each account of a bureau report a `payHistory`, computed from its pay status start date
 * and history text. `prepareReport` sends the opened, closed and other groups through `withGrids`
 * and builds new objects around them, so the report passed in stays unchanged.
 */
import type { BureauReport, TradelineRecord } from '../../../contract/report.ts';
import { payHistory, type PayYear } from '../../shared/util/pay-history';

export type PreparedTradeline = TradelineRecord & { payHistory: PayYear[] };

/**
 * A group whose records are undefined becomes an empty list.
 */
const withGrids = (groups: Partial<Record<string, TradelineRecord[]>>): Partial<Record<string, PreparedTradeline[]>> =>
  Object.fromEntries(
    Object.entries(groups).map(([group, records = []]) => [
      group,
      records.map((record) => ({
        ...record,
        payHistory: payHistory(record.payStatusStartDate, record.payStatusHistory),
      })),
    ]),
  );

/** The bureau's report with a payment calendar for each account. */
export function prepareReport({ report }: { report: BureauReport }) {
  const { tradelines, other } = report.accounts;
  const { opened, closed } = tradelines;
  const accounts = { tradelines: { opened: withGrids(opened), closed: withGrids(closed) }, other: withGrids(other) };
  return { report: { ...report, accounts } };
}
