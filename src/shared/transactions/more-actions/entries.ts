export interface MoreActionsData {
  page: 'transactions' | 'reports' | 'accounts';
  /** The page of the area on which the menu is, when it isn't the main one. */
  subpage?: string;
  /** Under way. */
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
  | 'download-reports'
  | 'sync-new-account'
  | 'accounts';

export interface MoreEntry {
  key: MoreAction;
  text: string;
  /** Where it leads. All others are for the page to do. */
  address?: string;
}

const download = (what: string, running = false): string => (running ? 'Downloading ...' : `Download ${what}`);

/** What doesn't fit into the bar of a page. */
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
  ];
  return [
    { key: 'add-transaction', text: 'Add Transaction' },
    ...own,
    ...places.filter(({ key }) => key !== (subpage ?? 'transactions')),
  ];
}
