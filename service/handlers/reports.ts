import { budgetReport, budgetTransactions } from '../money/budget-report.ts';
import { on } from '../calls/registry.ts';
import { withNotes } from '../money/notes.ts';
import { reportData, reportTransactions } from '../money/reports.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;

on(
  'POST reports/data',
  ({ member, data }) => (data.report === 'budget' ? budgetReport(member, data) : reportData(member, data)),
  viewer,
);

on(
  'POST reports/transactions',
  ({ member, data: { place, ...request } }) => ({
    transactions: withNotes(
      member.money,
      request.report === 'budget'
        ? budgetTransactions(member, request, place)
        : reportTransactions(member, request, place),
    ),
  }),
  viewer,
);
