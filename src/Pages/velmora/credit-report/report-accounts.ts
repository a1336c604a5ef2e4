import type {
  BureauReport,
  LoanGroup,
  PersonName,
  ReportAddress,
  ReportUser,
  TradelineRecord,
} from '../../../../contract/report.ts';
import { DateToText } from '../../../shared/util/dates';
import { cents, formatMoney } from '../../../shared/util/money';
import { limitName, limitText, reportedPayment } from '../../../shared/money/account';

/** False if the credit bureau has no report for the member, or hasn't sent it yet. */
export const hasReport = ({ userData }: BureauReport): boolean => userData.reportStatus !== 'NO_REPORT';

/** An account, with the group that it belongs to. */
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

/** Whether this is a bill that Credit Builder has reported. It has neither a balance nor a limit. */
export const isBill = ({ creditBuilderMerchantName: merchant }: TradelineRecord): boolean => merchant !== undefined;

/** The bills that Credit Builder has reported. */
export const billsOf = ({ bills }: BureauReport): AccountItem[] =>
  ParseAccountsData([{ key: 'unknown', accounts: bills }]);

/** The open or closed accounts of a report. For open accounts, each group is in reverse order. */
export function _mapAccountsToView({ accounts }: BureauReport, type: 'opened' | 'closed'): AccountLists {
  // The credit bureau leaves out empty groups.
  const entries = Object.entries((accounts as Partial<typeof accounts>).tradelines?.[type] ?? {});
  const groups = entries.map(([key, records]): Group => {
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

/** Some amounts are texts, which are shown as they are. */
const amount = (value: number | string): string => (typeof value === 'number' ? formatMoney(cents(value)) : value);

export const isDue = ({ amountPastDue: due }: TradelineRecord): boolean => Number(String(due).replace(/[$,]/g, '')) > 0;

const lines = (label: string, texts: readonly string[]): Fact[] =>
  texts.length ? [{ label, value: texts.join('\n') }] : [];

/** The facts above an account's payment history. */
export function paymentFacts(account: TradelineRecord): Fact[] {
  const { openClosedSymbol, payStatus, latePaymentStatus: late, amountPastDue, pastDueSince } = account;
  return [
    // For open accounts, the bureau's payment status is meaningless.
    ...(openClosedSymbol === 'O' ? [] : [{ label: 'Payment Status', value: payStatus, bad: late }]),
    { label: 'Amount Past Due', value: amount(amountPastDue), bad: isDue(account) },
    ...(pastDueSince
      ? [{ label: 'Past Due Since', value: DateToText(pastDueSince, { shortM: true }), bad: true }]
      : []),
  ];
}

export function accountFacts(account: TradelineRecord): Fact[] {
  const { accountNumber, termMonths, dateClosed } = account;
  const payment = reportedPayment(account);
  return [
    ...(accountNumber ? [{ label: 'Account Number', value: accountNumber }] : []),
    ...(termMonths ? [{ label: 'Term', value: `${termMonths} months` }] : []),
    ...(payment ? [{ label: 'Min. Monthly Payment', value: formatMoney(payment) }] : []),
    ...(isBill(account) ? [] : [{ label: limitName(account), value: limitText(account) || '---' }]),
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

/** The two lines of an address. Any part may be missing. */
export function addressLines(address: ReportAddress): [string, string] {
  const { houseNumber, direction, streetName, streetType, unit, city, stateCode, postalCode } = address;
  const street = [houseNumber, direction, streetName, streetType].filter(Boolean).join(' ');
  return [[street, unit].filter(Boolean).join(', '), `${city}, ${stateCode} ${postalCode}`];
}

export const nameOf = ({ firstName, middleName, lastName }: PersonName): string =>
  [firstName, middleName, lastName].filter(Boolean).join(' ');

/** The member's own statements for everyone who reads the report. */
export const statementsOf = ({ consumerStatement }: BureauReport): string[] =>
  consumerStatement.message.map((entry) => (typeof entry === 'string' ? entry : entry.statement));

type Named = Partial<Record<'firstName' | 'lastName', string | null>>;

/** The name in the credit report. Missing parts come from the member's profile. */
export const fullName = (reported: Named, profile: Named): string =>
  (['firstName', 'lastName'] as const)
    .map((part) => (reported[part] ?? '').trim() || (profile[part] ?? '').trim())
    .filter(Boolean)
    .join(' ');

/** Sorts employers by date, the latest first. */
export const orderEmployerByDate = (employers: ReportUser['employers']): ReportUser['employers'] =>
  employers.toSorted((a, b) => Date.parse(b.dateUpdated) - Date.parse(a.dateUpdated));
