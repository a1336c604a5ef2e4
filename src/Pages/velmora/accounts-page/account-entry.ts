import { Component, computed, input, linkedSignal, output } from '@angular/core';
import { canSync, syncState } from '../../../../contract/account.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { formatMoney } from '../../../shared/util/money';
import { balanceOf, iconOf, idOf, nameOf, paymentStatus } from './account-facts';

export interface LinkRequest {
  account: TradelineRecord;
  /** The account is linked, but the link needs to be repaired. */
  fix: boolean;
  /** The id of the button, so that a purchase can be traced back to it. */
  view_id: string;
}

/** An account in the list. It links to the account's page, and offers to link the account or to repair the link. */
@Component({
  selector: 'account-entry',
  imports: [AdPixelViewDirective, pageParts],
  templateUrl: 'account-entry.html',
  styleUrl: 'account-entry.scss',
  host: { class: 'qf-row' },
})
export class AccountEntry {
  readonly account = input.required<TradelineRecord>();
  /** The account is in the credit report, which says whether payments are on time. */
  readonly reported = input(false);
  readonly may_link = input(false);
  /** The plan that members on the free plan are offered; null for everyone else. */
  readonly plan_id = input<string | null>(null);
  readonly link = output<LinkRequest>();

  protected readonly id = computed(() => idOf(this.account()));
  protected readonly name = computed(() => nameOf(this.account()));
  protected readonly icon = computed(() => iconOf(this.account()));
  protected readonly logo = linkedSignal(() => this.account().creditorSubInfoIcon);
  protected readonly balance = computed(() => formatMoney(balanceOf(this.account())));
  protected readonly status = computed(() => (this.reported() ? paymentStatus(this.account()) : null));
  protected readonly state = computed(() => syncState(this.account()));
  protected readonly issue = computed(() => this.account().tradeLineUserData.financialAccountUserData?.finicityDetails);
  protected readonly text = computed(() => (this.state() === 'expired' ? 'Fix Issue' : 'Sync Account'));
  protected readonly can_link = computed(() => this.may_link() && canSync(this.account()));
}
