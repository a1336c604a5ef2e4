import { Component, computed } from '@angular/core';
import type { HoldingRecord } from '../../../../../contract/holdings.ts';
import { GetHoldingsData } from '../../../../shared/data/holdings-data';
import { type Address, pageRoutes } from '../../../../shared/page/route-guard';
import { nameOf } from '../account-facts';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage, type TradelinePageData, TradelinePageGuard } from '../tradeline-page';
import { TrdAccountDetails } from '../trd-account-details';
import { TrdHoldings } from '../trd-holdings';

interface InvestmentData extends TradelinePageData {
  holdingdata: { holdings: HoldingRecord[] };
}

class TradelineBankGuard extends TradelinePageGuard {
  override async onEnter(address: Address): Promise<InvestmentData> {
    const [base, holdingdata] = await Promise.all([super.onEnter(address), GetHoldingsData()]);
    return { ...base, holdingdata };
  }
}

@Component({
  selector: 'tradeline-inv-page',
  imports: [TradelineLayout, TrdAccountDetails, TrdHoldings],
  template: `
    <tradeline-layout [data]="data()">
      @if (!is_synced()) {
        <account-details [fields]="fields()" />
      }
      <trd-holdings
        [holdings]="data().holdingdata.holdings"
        [account_id]="tradeline().budgetingId"
        [account_name]="name()"
      />
    </tradeline-layout>
  `,
})
export class TradelineInvCredit extends TradelinePage<InvestmentData> {
  protected readonly name = computed(() => nameOf(this.tradeline()));
}

export const RoutePageModule = pageRoutes(TradelineInvCredit, TradelineBankGuard);
