import type { TransactionRecord, TransactionSearch } from '../../../contract/transactions.ts';
import { API } from '../../shared/api/api';
import type { TransactionsService } from '../../shared/money/transactions-service';
import { accepted } from '../../shared/data/data-module';
import { saveFile } from '../../shared/data/save-file';
import { comesIn, isUpcoming } from '../../shared/transactions/row/row-texts';
import { csvFile } from '../../shared/util/csv';

const headers = ['Date', 'Name', 'Category', 'Account', 'Amount', 'Labels', 'Note', 'Status'];

/** A transfer between a chosen account and another one belongs to the chosen one. */
const listedAccount = ({ localIncomeFlag, accountId, accountIdTo, accountIdFrom }: TransactionRecord) =>
  typeof localIncomeFlag === 'boolean' ? (localIncomeFlag ? accountIdTo : accountIdFrom) : accountId;

/** Why a transaction isn't in the totals of the page, although its category is. */
const statusOf = (transaction: TransactionRecord): string =>
  [
    transaction.ignored && 'Ignored',
    transaction.virtualTransfer && 'Reserved for a goal',
    isUpcoming(transaction) && 'Upcoming',
  ]
    .filter(Boolean)
    .join(', ');

/** Downloads the results of a search as a spreadsheet. Spending is negative. */
export async function download(data: TransactionSearch, service: TransactionsService): Promise<void> {
  const options = { method: 'POST', events: false, timeout: 60_000 } as const;
  const { transactions } = accepted(await API.fetchV3({ ...options, action: 'budgetingsearch/filter', data }));
  const rows = transactions.map((transaction) => [
    transaction.transactionDatetime.slice(0, 10),
    transaction.userDisplayMerchantName,
    transaction.userSubcategoryName,
    service.GetAccountName(listedAccount(transaction)),
    (comesIn(transaction) ? '' : '-') + transaction.amount.toFixed(2),
    transaction.labels.join(', '),
    transaction.note,
    statusOf(transaction),
  ]);
  await saveFile(csvFile([headers, ...rows]), 'transactions.csv', 'text/csv');
}
