import type { NamedReviewSettings, TransactionFilter, TransactionRecord } from '../../../contract/transactions.ts';
import { API } from '../api/api';
import { accepted } from '../http/failure';
import { globalName, globalNameMessage } from '../util/validators';
import type { TransactionsService } from './transactions-service';

export { isMobile, isMobile767 } from '../util/platform';

/** The patterns that names and notes have to match. */
export const validators = { globalName, globalNameMessage };

/** The filter that matches all transactions. Copy it to add other conditions. */
export const defaultFilter: TransactionFilter = {
  accounts: [],
  dateText: 'all-time',
  dateFrom: '',
  dateTo: '',
  categories: [],
  parentCategories: [],
  importance: [],
  labels: [],
  other: [],
  sort: 'date-desc',
  reviewed: '',
  type: '',
  minAmount: '',
  maxAmount: '',
  searchText: '',
  userDisplayMerchantName: '',
};

export const defaultInvestmentFilter: TransactionFilter = {
  ...defaultFilter,
  investmentTypes: [],
  symbols: [],
  securityTypes: [],
};

/** A copy of the transaction for an editor, with the names that belong to its ids. */
export function modifyTransactioData(answer: TransactionRecord, service: TransactionsService): TransactionRecord {
  const account = answer.useAccountNameAsMerchantName && service.GetAccountName(answer.accountId);
  const to = service.GetAccountName(answer.accountIdTo);
  const from = service.GetAccountName(answer.accountIdFrom);
  return {
    ...structuredClone(answer),
    labels: [...(answer.labels ?? [])],
    userSubcategoryName: service.GetCategoryNameById(answer.userSubcategoryId) ?? answer.userSubcategoryName,
    ...(account && { userDisplayMerchantName: account }),
    ...(to && { accountNameTo: to }),
    ...(from && { accountNameFrom: from }),
  };
}

/** All review settings. The sign-on record only says which transactions need a review. */
export const GetTransactionsReviewSettings = (): Promise<NamedReviewSettings> =>
  API.fetchV3({ method: 'GET', action: 'budgeting/transactions/review/settings' }).then(accepted);

const signs: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;', '"': '&quot;', "'": '&#39;' };
const escaped = (text: string): string => text.replace(/[&<>"']/g, (sign) => signs[sign] ?? '');
const link = (target: 'OPEN_MERCHANT' | 'OPEN_LENDER', text: string): string =>
  `<a role="link" tabindex="0" data-link="${target}">${escaped(text)}</a>`;

/**
 * Where the money went, as markup: "Groceries · Greenleaf Market · Everyday Checking". Whatever
 * shows it handles taps on elements with `data-link`. The short forms leave out the account or the category.
 */
export function getTransactionDescription(
  record: TransactionRecord,
  service: TransactionsService,
  without_account = false,
  without_category = false,
  show_merchant_link = false,
): string {
  const { userSubcategoryName: category, userSubcategoryId: id } = record;
  const to = service.GetAccountName(record.accountIdTo) || record.accountNameTo;
  const from = service.GetAccountName(record.accountIdFrom) || record.accountNameFrom;
  const moved = service.IsTransferCategory(category, id);
  const parts = [
    moved && to && escaped(`Transfer to: ${to}`),
    moved && !to && from && escaped(`Transfer from: ${from}`),
    !moved && !without_category && escaped(category),
    !moved && to && link('OPEN_LENDER', to),
    !moved && !to && show_merchant_link && link('OPEN_MERCHANT', record.userDisplayMerchantName),
    !without_account && escaped(service.GetAccountName(record.accountId)),
  ];
  return parts.filter(Boolean).join(' · ');
}
