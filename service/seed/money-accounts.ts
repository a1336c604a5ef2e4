import type { AccountKind, BureauReport, TradelineRecord } from '../../contract/report.ts';
import type { HoldingRecord } from '../../contract/holdings.ts';
import type { InvestmentTransaction } from '../../contract/transactions.ts';
import { monthFromNow, monthsBefore, now, showDay } from '../clock.ts';
import { showMoney } from '../derive.ts';
import { transaction } from './money-transaction.ts';

/** An account that the bureau doesn't know, as the report lists it. */
export function otherAccount(
  id: string,
  group: AccountKind,
  name: string,
  cents: number,
  { type, subtype, synced }: { type: string; subtype: string; synced: boolean },
): TradelineRecord {
  return {
    tradeLineLogicalId: '',
    Key: group,
    subscriberCode: '',
    accountName: name,
    accountNumber: '',
    qfLoanType: type,
    qfAccountType: subtype,
    creditorSubInfo: [],
    balance: showMoney(cents),
    currentBalance: cents / 100,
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
      accountName: name,
      financialAccountUserData: financial(id, type, subtype, cents, synced),
    },
  };
}

const financial = (budgetingId: string, qfLoanType: string, qfAccountType: string, cents: number, synced: boolean) => ({
  budgetingId,
  qfLoanType,
  qfAccountType,
  budgetingBalance: cents / 100,
  budgetingBalanceDate: now().getTime(),
  synced,
  connectLinkExpired: false,
  source: synced ? 'Finicity' : 'Manual',
});

/** The loans that carry a `budgetingId` are linked: their balance comes from the bank. */
export function linkLoans(report: BureauReport): Record<string, string> {
  const linked: Record<string, string> = {};
  for (const loan of Object.values(report.accounts.tradelines.opened).flat()) {
    if (!loan.budgetingId) continue;
    linked[loan.accountName] = loan.budgetingId;
    const cents = Math.round(loan.currentBalance * 100);
    loan.tradeLineUserData.financialAccountUserData = financial(
      loan.budgetingId,
      loan.qfLoanType,
      loan.qfAccountType,
      cents,
      true,
    );
  }
  return linked;
}

type Position = [
  account: string,
  symbol: string,
  name: string,
  type: string,
  units: number,
  price: number,
  cost: number,
];

/** Prices and costs of a share in cents. The first security lies in both accounts. */
const positions: Position[] = [
  ['brokerage', 'QTMK', 'Quayside Total Market Fund', 'mutualFund', 84.5, 11_820, 9_640],
  ['brokerage', 'HRBL', 'Harborlight Energy', 'stock', 40, 6_235, 5_410],
  ['brokerage', 'BCNR', 'Beaconridge Foods', 'stock', 25, 4_812, 5_275],
  ['brokerage', 'USD', 'Cash', 'cash', 1_244.61, 100, 100],
  ['retirement', 'QTMK', 'Quayside Total Market Fund', 'mutualFund', 60, 11_820, 7_115],
  ['retirement', 'GLBD', 'Greenlake Bond Fund', 'mutualFund', 120, 940, 1_005],
];

export type Holding = Omit<HoldingRecord, 'transactions'>;

export const seedHoldings = (accounts: Record<string, string>): Holding[] =>
  positions.map(([account, symbol, securityName, securityType, units, price, cost]) => {
    const cash = securityType === 'cash';
    const value = Math.round(units * price);
    const paid = Math.round(units * cost);
    const previous = Math.round(price * 0.994);
    return {
      accountId: accounts[account] ?? '',
      symbol,
      securityId: `s-${symbol}`,
      securityName,
      securityType,
      units,
      historyUnits: units,
      costBasis: paid / 100,
      costBasisPerShare: cost / 100,
      costBasisMissing: false,
      marketValue: value / 100,
      marketValueDate: now().getTime(),
      marketValueSource: account === 'brokerage' ? 'Finicity' : 'Manual',
      currentPrice: price / 100,
      currentPriceDate: now().getTime(),
      previousPrice: (cash ? price : previous) / 100,
      dividends: 0,
      gainLossAmount: (value - paid) / 100,
      effectiveGainLossAmount: (value - paid) / 100,
      pricePercentage: cash ? 0 : Math.round((price / previous - 1) * 10_000) / 100,
      hasDetails: !cash,
    };
  });

/** Each position was bought in two steps. */
export const seedActivities = (holdings: Holding[]): InvestmentTransaction[] =>
  holdings
    .filter(({ securityType }) => securityType !== 'cash')
    .flatMap((holding, place) =>
      [2 + place, 7 + place].map((back, step) => {
        const units = holding.units / 2;
        const price = holding.costBasisPerShare ?? 0;
        const id = `i-${holding.accountId}-${holding.symbol}-${step}`;
        return {
          ...transaction(holding.securityName, {
            id,
            transactionDatetime: `${monthsBefore(back)}T00:30:00`,
            amount: Math.round(units * price * 100) / 100,
            accountId: holding.accountId,
          }),
          isInvestment: true as const,
          investmentTransactionType: 'buy',
          type: 'buy',
          unitQuantity: units,
          unitPrice: price,
          sharesBefore: null,
          sharesAfter: null,
          description: `Bought ${units} shares`,
          ticker: holding.symbol,
          currencySymbol: '',
          securityName: holding.securityName,
        };
      }),
    )
    .sort((a, b) => b.transactionDatetime.localeCompare(a.transactionDatetime));
