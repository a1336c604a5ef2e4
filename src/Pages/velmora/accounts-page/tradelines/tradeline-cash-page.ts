/*
 * Shows the latest transactions inside the shared account layout, with the goals above them if
 * there are any. The goals come with the data of SavingAccountGuard, and the card subtracts them
 * from the balance that is derived here.
 */
import { Component, computed } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { balanceOf } from '../account-facts';
import { type SavingAccountData, SavingAccountGuard } from '../saving-account';
import { TrdAccountGoals } from '../trd-account-goals';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { TradelinePage } from '../tradeline-page';

@Component({
  selector: 'tradeline-cash-page',
  imports: [TradelineLayout, TrdAccountGoals, TrdRecentTransaction],
  template: `
    <tradeline-layout [data]="data()">
      @if (data().goals.length) {
        <account-goals [balance]="balance()" [goals]="data().goals" />
      }
      <recent-transaction [data]="data()" />
    </tradeline-layout>
  `,
})
export class TradelineCashInHand extends TradelinePage<SavingAccountData> {
  /**
   * In cents, as account-goals subtracts the goals from it in cents.
   */
  protected readonly balance = computed(() => balanceOf(this.tradeline()));
}

export const RoutePageModule = pageRoutes(TradelineCashInHand, SavingAccountGuard);
