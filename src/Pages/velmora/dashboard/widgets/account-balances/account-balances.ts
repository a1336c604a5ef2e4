import { Component, computed, inject, signal } from '@angular/core';
import type { BalanceRow } from '../../../../../../contract/dashboard.ts';
import { addressKind } from '../../../../../shared/core/address-kind';
import { addressOf } from '../../../../../shared/core/navigate';
import { onFreePlan } from '../../../../../shared/plans/plan-names';
import { getSignOn, hasCreditReport } from '../../../../../shared/session/user-session';
import { AccountLinking } from '../account-linking';
import { SyncOffer } from '../parts/sync-offer';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';
import { AccountRow } from './account-row';

/** The member's accounts with their balances, recent changes, and the state of syncing. */
@Component({
  selector: 'account-balances',
  imports: [AccountRow, SyncOffer, WidgetCard],
  templateUrl: 'account-balances.html',
  styleUrl: 'account-balances.scss',
})
export class AccountBalances extends WidgetBase<'#ACCOUNT_BALANCES' | '#INVESTMENT_ACCOUNT_BALANCES'> {
  private readonly _linking = inject(AccountLinking);

  protected readonly accounts = computed(() => this.values()?.accounts ?? []);
  protected readonly are_hidden = computed(() => !!this.widgetService.widgetSettings().hiddenAccountIds?.length);
  protected readonly few = 5;
  protected readonly all = signal(false);
  protected readonly shown = computed(() => (this.all() ? this.accounts() : this.accounts().slice(0, this.few)));
  /** Whether the member can link accounts. On the free plan, they see an offer first. */
  protected readonly eligible_finicty_sync = computed(() => hasCreditReport() && !getSignOn()?.authUser);

  /** Linking accounts isn't included in the free plan. */
  protected readonly is_offer = computed(onFreePlan);

  /** The name of this card in the pixels for linking accounts. */
  protected readonly section: string = 'sync-account';

  protected LinkAccount(row: BalanceRow, needsFixing = false, view_id?: string): void {
    void this._linking.Open(row, needsFixing, view_id);
  }

  protected readonly address = ({ accountId }: BalanceRow): string | null => {
    const address = addressOf`/accounts/${accountId}`;
    return addressKind(address) === 'page' ? address : null;
  };
}

/** The same card for investment accounts. */
@Component({
  selector: 'investment-account-balances',
  imports: [AccountRow, SyncOffer, WidgetCard],
  templateUrl: 'account-balances.html',
  styleUrl: 'account-balances.scss',
})
export class InvestmentAccountBalances extends AccountBalances {
  protected override readonly section = 'investment-accounts';
}
