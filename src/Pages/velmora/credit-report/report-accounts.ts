import type {
  BureauReport,
  LoanGroup,
  PersonName,
  ReportAddress,
  ReportUser,
  TradelineRecord,
} from '../../../../contract/report.ts';
import { formatMoney } from '../../../shared/util/money';
import { limitText, reportedPayment } from '../../../shared/money/account';

/** The bureau may have none of the member, or not have sent it. */
export const hasReport = ({ userData }: BureauReport): boolean => userData.reportStatus !== 'NO_REPORT';

/** An account with the group that it came from. */
export type AccountItem = TradelineRecord & { key: LoanGroup };

interface Group {
  key: LoanGroup;
  accounts: readonly TradelineRecord[];
}

export const ParseAccountsData = (groups: readonly Group[]): AccountItem[] =>
  groups.flatMap(({ key, accounts }) => accounts.map((account) => ({ ...account, key })));

export interface AccountLists {
  accounts: AccountItem[];
  collections: AccountItem[];
}

/** The open or the closed accounts of a report. Open ones come with the last of each group first. */
export function _mapAccountsToView({ accounts }: BureauReport, type: 'opened' | 'closed'): AccountLists {
  // The bureau leaves out what is empty.
  const found = Object.entries((accounts as Partial<typeof accounts>).tradelines?.[type] ?? {});
  const groups = found.map(([key, records]): Group => {
    const list = Array.isArray(records) ? records : [];
    return { key: key as LoanGroup, accounts: type === 'opened' ? list.toReversed() : list };
  });
  return {
    accounts: ParseAccountsData(groups.filter(({ key }) => key !== 'collections')),
    collections: ParseAccountsData(groups.filter(({ key }) => key === 'collections')),
  };
}

export interface Fact {
  label: string;
  value: string;
  bad?: boolean;
}

/** Some amounts come as texts, which are shown as they are. */
const amount = (value: number | string): string =>
  typeof value === 'number' ? formatMoney(Math.round(value * 100)) : value;

export const isDue = ({ amountPastDue: due }: TradelineRecord): boolean => Number(String(due).replace(/[$,]/g, '')) > 0;

const lines = (label: string, texts: readonly string[]): Fact[] =>
  texts.length ? [{ label, value: texts.join('\n') }] : [];

/** What stands above the payment calendar of an account. */
export function paymentFacts(account: TradelineRecord): Fact[] {
  const { openClosedSymbol, payStatus, latePaymentStatus: late, amountPastDue } = account;
  return [
    // The bureau gives open accounts none that means anything.
    ...(openClosedSymbol === 'O' ? [] : [{ label: 'Payment Status', value: payStatus, bad: late }]),
    { label: 'Amount Past Due', value: amount(amountPastDue), bad: isDue(account) },
  ];
}

export function accountFacts(account: TradelineRecord): Fact[] {
  const { accountNumber, termMonths, dateClosed } = account;
  const payment = reportedPayment(account);
  return [
    { label: 'Account Number', value: accountNumber },
    ...(termMonths ? [{ label: 'Term', value: `${termMonths} months` }] : []),
    ...(payment ? [{ label: 'Min. Monthly Payment', value: formatMoney(payment) }] : []),
    { label: 'Credit Limit', value: limitText(account) || '---' },
    ...lines('Remarks', account.consolidatedAccountRemarks),
    ...lines('Creditor', account.creditorSubInfo),
    ...(dateClosed ? [{ label: 'Date Closed', value: dateClosed }] : []),
  ];
}

export const collectionFacts = (account: TradelineRecord): Fact[] => [
  ...(account.dateClosedFull ? [{ label: 'Date Closed', value: account.dateClosedFull }] : []),
  ...lines('Remarks', account.consolidatedAccountRemarks),
  ...lines('Creditor', account.creditorSubInfo),
];

/** Whom the member can rate for it: for bills that they report themselves, the company that they pay. */
export function ratedFor(account: TradelineRecord): { uid?: string; name: string } {
  const { accountName, creditBuilderMerchantName, creditorSubInfoName } = account;
  return account.isCreditBuilderReportAccount
    ? { uid: account.creditBuilderMerchantUid, name: creditBuilderMerchantName ?? accountName }
    : { uid: account.creditorSubInfoUUID, name: creditorSubInfoName ?? accountName };
}

/** "1 Closed Account", "2 Closed Accounts". */
export const counted = (count: number, name: string): string => `${count} ${name}${count > 1 ? 's' : ''}`;

/** Street and city. Any part may be missing. */
export function addressLines(address: ReportAddress): [string, string] {
  const { houseNumber, direction, streetName, streetType, unit, city, stateCode, postalCode } = address;
  const street = [houseNumber, direction, streetName, streetType].filter(Boolean).join(' ');
  return [[street, unit].filter(Boolean).join(', '), `${city}, ${stateCode} ${postalCode}`];
}

export const nameOf = ({ firstName, middleName, lastName }: PersonName): string =>
  [firstName, middleName, lastName].filter(Boolean).join(' ');

/** What the member has to say to whoever reads the report. */
export const statementsOf = ({ consumerStatement }: BureauReport): string[] =>
  consumerStatement.message.map((entry) => (typeof entry === 'string' ? entry : entry.statement));

type Named = Partial<Record<'firstName' | 'lastName', string | null>>;

/** As the bureau writes it, and where that is blank as the member did. */
export const fullName = (reported: Named, profile: Named): string =>
  (['firstName', 'lastName'] as const)
    .map((part) => (reported[part] ?? '').trim() || (profile[part] ?? '').trim())
    .filter(Boolean)
    .join(' ');

/** The newest first. */
export const orderEmployerByDate = (employers: ReportUser['employers']): ReportUser['employers'] =>
  employers.toSorted((a, b) => Date.parse(b.dateUpdated) - Date.parse(a.dateUpdated));
