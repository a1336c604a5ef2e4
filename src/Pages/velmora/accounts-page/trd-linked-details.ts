import { Component, computed, input, output } from '@angular/core';
import { syncState } from '../../../../contract/account.ts';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import { DateToText } from '../../../shared/util/dates';
import { bankName } from './account-facts';

/** Whether the account is synced with its bank, and a button to link it or to repair the link. */
@Component({
  selector: 'trd-linked-details',
  imports: [AdPixelViewDirective, pageParts],
  templateUrl: 'trd-linked-details.html',
  styles: `
    p {
      margin: 0;
    }
    p + *,
    .links {
      margin-top: 12px;
    }
    .links {
      display: flex;
      flex-wrap: wrap;
      gap: 8px 16px;

      &:empty {
        display: none;
      }
    }
  `,
  host: { class: 'qf-card' },
})
export class TrdLinkedDetails {
  readonly account = input.required<TradelineRecord>();
  /** The plan that members on the free plan are offered; null for everyone else. */
  readonly plan_id = input.required<string | null>();
  readonly fetching_acc = input(false);
  readonly is_syncing = input(false);
  readonly failed = input(false);
  readonly link = output<{ fix: boolean; view_id: string }>();
  readonly sync = output();
  readonly stop = output();
  /** The member wants the plan with which the updates go on. */
  readonly offer = output<AdPixelViewDirective>();

  protected readonly linked_acc = computed(() => bankName(this.account()));
  protected readonly state = computed(() => syncState(this.account()));
  /** The account is matched to this loan in the credit report, which can be the wrong one. */
  protected readonly is_matched = computed(() => !!this.account().tradeLineLogicalId && !!this.account().budgetingId);
  private readonly _known = computed(() => this.account().tradeLineUserData.financialAccountUserData);
  protected readonly issue = computed(() => this._known()?.finicityDetails?.tooltipText.replace(/^N\/A$/, ''));
  protected readonly last_updated = computed(() =>
    DateToText(this._known()?.budgetingBalanceDate, { shortM: true, noCurrentYear: true, withTime: true }),
  );
}
