import { budgetReport, budgetTransactions } from '../money/budget-report.ts';
import { on } from '../core/registry.ts';
import { reportData, reportTransactions } from '../money/reports.ts';

on('POST reports/data', ({ member, data }) =>
  data.report === 'budget' ? budgetReport(member, data) : reportData(member, data),
);

on('POST reports/transactions', ({ member, data: { place, ...request } }) => ({
  transactions:
    request.report === 'budget'
      ? budgetTransactions(member, request, place)
      : reportTransactions(member, request, place),
}));
