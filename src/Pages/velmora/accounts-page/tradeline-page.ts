import { computed, Directive } from '@angular/core';
import type { BalanceHistory, BillRecord } from '../../../../contract/account-pages.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { type SimulatorData, simulatorData } from '../../../shared/credit/simulator/scenarios';
import { accepted } from '../../../shared/data/data-module';
import { findAccount, TuReportFetch } from '../../../shared/data/report-data';
import { type Address, RouteGuard } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { onFreePlan } from '../../../shared/plans/plan-names';
import { offeredPlan } from './offered-plan';
import { idOf } from './account-facts';

export interface TradelinePageData {
  tradeline: TradelineRecord;
  /** The latest transactions, limited to the number that the page can show. */
  transactions: TransactionRecord[];
  plan_id: string | null;
  /** The next payment; null for accounts without one, and on the free plan. */
  recurringData: BillRecord | null;
  history: BalanceHistory;
  /** The data for the score simulator; null without a score. */
  simulated: SimulatorData | null;
}

/** The past balances of an account or asset. If they can't be loaded, the page still shows the current balance. */
export const balancesOf = (id: string): Promise<BalanceHistory> =>
  API.fetchV3({ method: 'GET', action: 'budgeting/balances/:id', params: { id }, silent: true })
    .then(accepted)
    .catch(() => []);

/**
 * The kinds of accounts whose page lists transactions. The pages of the others show the payment history from the credit
 * report.
 */
const with_transactions: TradelineRecord['Key'][] = [
  'bank',
  'cash',
  'credit-card',
  'revolv',
  'loc',
  'heloc',
  'home',
  'unknown',
];

const without_bill: TradelineRecord['Key'][] = ['bank', 'cash', 'inv', 'collections'];

/** Loads the data that all account pages need. Pages that need more extend this guard. */
export class TradelinePageGuard extends RouteGuard<TradelinePageData> {
  async onEnter({ params }: Address): Promise<TradelinePageData> {
    const id = String(params['id']);
    const [report, plan_id] = await Promise.all([TuReportFetch(), offeredPlan()]);
    const tradeline = findAccount(report, id);
    if (!tradeline) throw new HttpFailure(200, { message: 'This account isn’t here.' });
    const [transactions, recurringData, history] = await Promise.all([
      this._GetTransactions(tradeline),
      this._GetBill(tradeline),
      balancesOf(idOf(tradeline)),
    ]);
    return { tradeline, plan_id, transactions, recurringData, history, simulated: simulatorData(report) };
  }

  private async _GetTransactions(tradeline: TradelineRecord): Promise<TransactionRecord[]> {
    if (!with_transactions.includes(tradeline.Key)) return [];
    const data = { accounts: [idOf(tradeline)], excludeVirtualTransfers: true, limit: 20 };
    return accepted(await API.fetchV3({ method: 'POST', action: 'budgetingsearch/filter', data, silent: true }))
      .transactions;
  }

  private async _GetBill(tradeline: TradelineRecord): Promise<BillRecord | null> {
    if (onFreePlan() || without_bill.includes(tradeline.Key)) return null;
    const action = 'budgeting/rules/subscription-rules/:id';
    const params = { id: idOf(tradeline) };
    const [bill = null] = accepted(await API.fetchV3({ method: 'GET', action, params, silent: true }));
    return bill;
  }
}

/** The base of the account pages. Their common parts are in `tradeline-layout`. */
@Directive()
export abstract class TradelinePage<T extends TradelinePageData = TradelinePageData> extends VelmoraPage<T> {
  protected readonly tradeline = computed(() => this.data().tradeline);
  protected readonly account_id = computed(() => idOf(this.tradeline()));
  protected readonly fields = computed(() => this.tradeline().tradeLineUserData);
  protected readonly is_synced = computed(() => this.fields().financialAccountUserData?.synced === true);
}
