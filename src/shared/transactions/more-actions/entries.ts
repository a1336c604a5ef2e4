export interface MoreActionsData {
  page: 'transactions' | 'reports' | 'accounts';
  /** The subpage that shows the menu, if it isn't the area's main page. */
  subpage?: string;
  /** A download is running. */
  downloadingTransctions?: boolean;
  downloadingReports?: boolean;
  edit_in_bulk?: boolean;
}

export type MoreAction =
  | 'add-transaction'
  | 'download-transactions'
  | 'transactions-bulk'
  | 'recurring'
  | 'transaction-alerts'
  | 'transactions'
  | 'import'
  | 'download-reports'
  | 'sync-new-account'
  | 'accounts';

export interface MoreEntry {
  key: MoreAction;
  text: string;
  /** The page that the entry opens. Without an address, the page with the menu handles the entry. */
  address?: string;
}

const download = (what: string, running = false): string => (running ? 'Downloading ...' : `Download ${what}`);

/** The entries that don't fit into the page's bar. */
export function entriesOf(data: MoreActionsData, is_native: boolean): MoreEntry[] {
  const { page, subpage, downloadingTransctions, downloadingReports } = data;
  if (page === 'reports') return [{ key: 'download-reports', text: download('Report', downloadingReports) }];
  if (page === 'accounts')
    return [
      { key: 'sync-new-account', text: 'Sync New Account' },
      { key: 'accounts', text: 'View Accounts', address: '/accounts' },
      ...(is_native || subpage
        ? []
        : [{ key: 'download-transactions' as const, text: download('Activities', downloadingTransctions) }]),
    ];
  const own: MoreEntry[] = subpage
    ? []
    : [
        ...(is_native
          ? []
          : [{ key: 'download-transactions' as const, text: download('Transactions', downloadingTransctions) }]),
        { key: 'transactions-bulk', text: 'Edit Transactions in Bulk' },
      ];
  const places: MoreEntry[] = [
    { key: 'recurring', text: 'Recurring Transactions', address: '/transactions/recurring' },
    { key: 'transaction-alerts', text: 'Transaction Alerts', address: '/identity-protection/manage-alerts' },
    { key: 'transactions', text: 'Transactions', address: '/transactions' },
    { key: 'import', text: 'Import Transactions', address: '/transactions/import' },
  ];
  return [
    { key: 'add-transaction', text: 'Add Transaction' },
    ...own,
    ...places.filter(({ key }) => key !== (subpage ?? 'transactions')),
  ];
}
