import type { AccountKind } from '../../contract/report.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { beganOn, monthFromNow, monthsBefore, now, showDay } from '../core/clock.ts';
import type { Account, AccountLink, Position, Report } from '../records/money-records.ts';
import { type TransactionFields, transaction } from '../records/money-transaction.ts';
import { securities } from './stocks.ts';

/** An account that the bureau doesn't know, in the form that the report uses. */
export function otherAccount(
  id: string,
  group: AccountKind,
  name: string,
  { type, subtype, synced }: { type: string; subtype: string; synced: boolean },
): Account {
  return {
    tradeLineLogicalId: '',
    Key: group,
    subscriberCode: '',
    accountName: name,
    accountNumber: '',
    qfLoanType: type,
    qfAccountType: subtype,
    creditorSubInfo: [],
    amountPastDue: 0,
    creditLimit: '',
    monthlyPayment: '',
    termMonths: 0,
    dateOpened: showDay(monthFromNow(-14)),
    dateClosed: '',
    dateClosedFull: '',
    payStatus: '',
    latePaymentStatus: false,
    openClosedSymbol: 'O',
    latePaymentCount: 0,
    sumOfLatePayments: 0,
    consolidatedAccountRemarks: [],
    budgetingId: id,
    payStatusStartDate: '',
    payStatusHistory: '',
    tradeLineUserData: {
      tradeLineLogicalId: '',
      financialAccountUserData: linkOf(id, name, type, subtype, synced),
    },
  };
}

const linkOf = (
  budgetingId: string,
  accountName: string,
  qfLoanType: string,
  qfAccountType: string,
  synced: boolean,
): AccountLink => ({
  budgetingId,
  accountName,
  qfLoanType,
  qfAccountType,
  budgetingBalanceDate: now().getTime(),
  synced,
  connectLinkExpired: false,
  source: synced ? 'Finicity' : 'Manual',
});

/** Loans with a `budgetingId` are linked, so their balance comes from the bank. */
export function linkLoans(report: Report): void {
  for (const loan of Object.values(report.accounts.tradelines.opened).flat()) {
    if (!loan.budgetingId) continue;
    const { budgetingId, accountName, qfLoanType, qfAccountType } = loan;
    loan.tradeLineUserData.financialAccountUserData = linkOf(budgetingId, accountName, qfLoanType, qfAccountType, true);
  }
}

type Held = [account: 'brokerage' | 'retirement', symbol: string, units: number, cost: number];

/** The shares in each account, with the cost of one in cents. The first security is in both accounts. */
const held: Held[] = [
  ['brokerage', 'QTMK', 84.5, 9_640],
  ['brokerage', 'HRBL', 40, 5_410],
  ['brokerage', 'BCNR', 25, 5_275],
  ['retirement', 'QTMK', 60, 7_115],
  ['retirement', 'GLBD', 120, 1_005],
];

/**
 * For the brokerage account, the bank says what the shares cost. For the other account, the cost follows from the
 * activities.
 */
export const seedHoldings = (accounts: Record<string, string>): Position[] => {
  // Listed prices are from this day, also for members whose own day is another one.
  const marketValueDate = Date.parse(`${beganOn()}T12:00`);
  const positions = held.map(([account, symbol, units, cost]): Position => {
    const security = securities.find((candidate) => candidate.symbol === symbol);
    const synced = account === 'brokerage';
    return {
      accountId: accounts[account] ?? '',
      symbol,
      securityId: `s-${symbol}`,
      securityName: security?.name ?? symbol,
      securityType: security?.type ?? 'stock',
      units,
      costBasis: synced ? Math.round(units * cost) / 100 : null,
      marketValue: Math.round(units * (security?.price ?? 0)) / 100,
      marketValueDate,
      marketValueSource: synced ? 'Finicity' : 'Manual',
    };
  });
  const cash: Position = {
    accountId: accounts['brokerage'] ?? '',
    symbol: 'USD',
    securityId: 's-USD',
    securityName: 'Cash',
    securityType: 'cash',
    units: 1_244.61,
    costBasis: 1_244.61,
    marketValue: 1_244.61,
    marketValueDate,
    marketValueSource: 'Finicity',
  };
  return positions.toSpliced(3, 0, cash);
};

const activity = (fields: Partial<InvestmentTransaction> & TransactionFields): InvestmentTransaction => ({
  ...transaction(fields.securityName ?? '', fields),
  isInvestment: true,
  investmentTransactionType: 'buy',
  type: fields.investmentTransactionType ?? 'buy',
  unitQuantity: null,
  unitPrice: null,
  sharesBefore: null,
  sharesAfter: null,
  description: '',
  ticker: '',
  currencySymbol: '',
  securityName: '',
  ...fields,
});

/** Each position was bought in two steps. The brokerage also reports the payments. */
export function seedActivities(accounts: Record<string, string>): InvestmentTransaction[] {
  const bought = held.flatMap(([account, ticker, all, cost], place) =>
    [2 + place, 7 + place].map((back, step) => {
      const accountId = accounts[account] ?? '';
      const security = securities.find(({ symbol }) => symbol === ticker);
      return activity({
        id: `i-${accountId}-${ticker}-${step}`,
        transactionDatetime: `${monthsBefore(back)}T00:30:00`,
        amount: Math.round((all / 2) * cost) / 100,
        accountId,
        unitQuantity: all / 2,
        unitPrice: cost / 100,
        ticker,
        securityName: security?.name,
        securityType: security?.type,
        // The activities of the other account were entered by the member.
        userCreated: account === 'retirement',
      });
    }),
  );
  const accountId = accounts['brokerage'] ?? '';
  const paid = (back: number, type: string, amount: number, more: Partial<InvestmentTransaction>) =>
    activity({
      id: `i-${accountId}-${type}-${back}`,
      transactionDatetime: `${monthsBefore(back)}T00:30:00`,
      amount,
      accountId,
      investmentTransactionType: type,
      ...more,
    });
  const deposits = [1, 3, 5, 8].map((back) =>
    paid(back, 'deposit', 500, { income: true, description: 'Transfer from Everyday Checking' }),
  );
  const fees = [1, 4, 7].map((back) => paid(back, 'fee', 4.95, { description: 'Account fee' }));
  return [...bought, ...deposits, ...fees].sort((a, b) => b.transactionDatetime.localeCompare(a.transactionDatetime));
}
