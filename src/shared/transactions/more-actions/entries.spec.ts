/*
 * Checks which menu texts `entriesOf` returns for a page, its subpage, a running download and the
 * native app, including their order.
 */
import { expect, it } from 'vitest';
import { entriesOf, type MoreActionsData } from './entries';

// A subpage loses its own entry as well as the download and bulk entries: "recurring" lists
// "Transactions" instead of itself. On accounts, either a subpage or the native app is enough to
// drop the download.
it.each<[MoreActionsData, boolean, string[]]>([
  [
    { page: 'transactions', subpage: 'recurring' },
    false,
    ['Add Transaction', 'Transaction Alerts', 'Transactions', 'Import Transactions'],
  ],
  [
    { page: 'transactions', downloadingTransctions: true },
    false,
    [
      'Add Transaction',
      'Downloading ...',
      'Edit Transactions in Bulk',
      'Recurring Transactions',
      'Transaction Alerts',
      'Import Transactions',
    ],
  ],
  [{ page: 'reports', downloadingReports: true }, false, ['Downloading ...']],
  [{ page: 'accounts' }, false, ['Sync New Account', 'View Accounts', 'Download Activities']],
  [{ page: 'accounts' }, true, ['Sync New Account', 'View Accounts']],
  [{ page: 'accounts', subpage: 'linked' }, false, ['Sync New Account', 'View Accounts']],
])('%j, on a phone %s', (data, is_native, texts) => {
  expect(entriesOf(data, is_native).map(({ text }) => text)).toEqual(texts);
});
