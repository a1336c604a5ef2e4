/*
 * Answers the report calls, sending budget reports to their own functions and all others to the
 * general ones.
 */
import { budgetReport, budgetTransactions } from '../money/budget-report.ts';
import { on } from '../calls/registry.ts';
import { withNotes } from '../money/notes.ts';
import { reportData, reportTransactions } from '../money/reports.ts';

on('POST reports/data', 'viewer', ({ member, data }) =>
  data.report === 'budget' ? budgetReport(member, data) : reportData(member, data),
);

// The place is passed on separately from the request. Either way, withNotes handles the
// transactions last.
on('POST reports/transactions', 'viewer', ({ member, data: { place, ...request } }) => ({
  transactions: withNotes(
    member.money,
    request.report === 'budget'
      ? budgetTransactions(member, request, place)
      : reportTransactions(member, request, place),
  ),
}));
