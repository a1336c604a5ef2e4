/*
 * Shows an investment account with its holdings, and with details, goals and a retirement
 * projection where they apply. The guard adds the holdings to the data of SavingAccountGuard, and
 * the page derives the name, balance and plans from the result. Manual account details appear only
 * if the account isn't synced.
 */
import { Component, computed } from '@angular/core';
import type { HoldingRecord } from '../../../../../contract/holdings.ts';
import { GetHoldingsData } from '../../../../shared/data/holdings-data';
import { type Address, pageRoutes } from '../../../../shared/page/route-guard';
import { balanceOf, nameOf } from '../account-facts';
import { TradelineLayout } from '../tradeline-layout';
import { plansOf, type SavingAccountData, SavingAccountGuard } from '../saving-account';
import { TradelinePage } from '../tradeline-page';
import { TrdAccountDetails } from '../trd-account-details';
import { TrdAccountGoals } from '../trd-account-goals';
import { TrdHoldings } from '../trd-holdings';
import { TrdRetirement } from '../trd-retirement';

interface InvestmentData extends SavingAccountData {
  /**
   * GetHoldingsData isn't told which account is open, so trd-holdings uses account_id to pick the
   * holdings that belong here.
   */
  holdingdata: { holdings: HoldingRecord[] };
}

class TradelineBankGuard extends SavingAccountGuard {
  override async onEnter(address: Address): Promise<InvestmentData> {
    // Both loads start together. The holdings have no fallback here, so if either load rejects,
    // the page gets no data.
    const [base, holdingdata] = await Promise.all([super.onEnter(address), GetHoldingsData()]);
    return { ...base, holdingdata };
  }
}

@Component({
  selector: 'tradeline-inv-page',
  imports: [TradelineLayout, TrdAccountDetails, TrdAccountGoals, TrdHoldings, TrdRetirement],
  template: `
    <tradeline-layout [data]="data()">
      @if (!is_synced()) {
        <account-details [fields]="fields()" />
      }
      @if (data().goals.length) {
        <account-goals [balance]="balance()" [goals]="data().goals" />
      }
      <trd-holdings
        [holdings]="data().holdingdata.holdings"
        [account_id]="tradeline().budgetingId"
        [account_name]="name()"
        [is_synced]="is_synced()"
      />
      @if (plans(); as plans) {
        <retirement-projection [data]="data()" [plans]="plans" />
      }
    </tradeline-layout>
  `,
})
export class TradelineInvCredit extends TradelinePage<InvestmentData> {
  protected readonly name = computed(() => nameOf(this.tradeline()));
  /**
   * In cents, as account-goals expects it.
   */
  protected readonly balance = computed(() => balanceOf(this.tradeline()));
  protected readonly plans = computed(() => plansOf(this.data()));
}

export const RoutePageModule = pageRoutes(TradelineInvCredit, TradelineBankGuard);
