/*
 * Shows an account with its latest transactions inside the shared layout and adds further cards
 * only if they have something to show: goals if the list isn't empty, account details if the
 * account isn't synced, and a retirement projection if there are plans. SavingAccountGuard loads
 * the data before the page opens.
 */
import { Component, computed } from '@angular/core';
import { pageRoutes } from '../../../../shared/page/route-guard';
import { TrdAccountDetails } from '../trd-account-details';
import { TrdRecentTransaction } from '../trd-recent-transaction';
import { TradelineLayout } from '../tradeline-layout';
import { balanceOf } from '../account-facts';
import { plansOf, type SavingAccountData, SavingAccountGuard } from '../saving-account';
import { TradelinePage } from '../tradeline-page';
import { TrdAccountGoals } from '../trd-account-goals';
import { TrdRetirement } from '../trd-retirement';

@Component({
  selector: 'tradeline-bank-page',
  imports: [TradelineLayout, TrdAccountDetails, TrdAccountGoals, TrdRecentTransaction, TrdRetirement],
  template: `
    <tradeline-layout [data]="data()">
      @if (data().goals.length) {
        <account-goals [balance]="balance()" [goals]="data().goals" />
      }
      @if (!is_synced()) {
        <account-details [fields]="fields()" />
      }
      <recent-transaction [data]="data()" />
      @if (plans(); as plans) {
        <retirement-projection [data]="data()" [plans]="plans" />
      }
    </tradeline-layout>
  `,
})
export class TradelineBank extends TradelinePage<SavingAccountData> {
  /**
   * Handed to account-goals, which expects cents.
   */
  protected readonly balance = computed(() => balanceOf(this.tradeline()));
  protected readonly plans = computed(() => plansOf(this.data()));
}

export const RoutePageModule = pageRoutes(TradelineBank, SavingAccountGuard);
