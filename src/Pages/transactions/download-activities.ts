/*
 * Fetches the investment activities that match a search and saves them as a CSV file with one row
 * for each. The response goes through `accepted` before any row is built.
 */
import type { InvestmentTransaction, TransactionSearch } from '../../../contract/transactions.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { saveFile } from '../../shared/data/save-file';
import { kindOf } from '../../shared/investments/activity';
import type { TransactionsService } from '../../shared/money/transactions-service';
import { comesIn } from '../../shared/transactions/row/row-texts';
import { csvFile } from '../../shared/util/csv';

/**
 * The cells of each row below follow this order, so a new column needs a cell at the same
 * position.
 */
const headers = ['Date', 'Activity', 'Symbol', 'Security', 'Description', 'Account', 'Quantity', 'Price', 'Amount'];

/** Downloads the results of a search for investment activities as a spreadsheet. */
export async function download(data: TransactionSearch, service: TransactionsService): Promise<void> {
  const options = { method: 'POST', events: false, timeout: 60_000 } as const;
  const { transactions } = accepted(await API.fetchV3({ ...options, action: 'budgetingsearch/filter', data }));
  // A missing quantity or price leaves its cell empty, while 0 is written as "0". An amount of 0
  // leaves the cell empty too. An amount of 25 that doesn't come in becomes "-25.00".
  const rows = (transactions as InvestmentTransaction[]).map((activity) => [
    activity.transactionDatetime.slice(0, 10),
    kindOf(activity) ?? '',
    activity.ticker,
    activity.securityName,
    activity.description,
    service.GetAccountName(activity.accountId),
    activity.unitQuantity?.toString() ?? '',
    activity.unitPrice?.toString() ?? '',
    activity.amount ? (comesIn(activity) ? '' : '-') + activity.amount.toFixed(2) : '',
  ]);
  await saveFile(csvFile([headers, ...rows]), 'activities.csv', 'text/csv');
}
