/*
 * Shows a banner for one of two features and opens an overlay about it when it is clicked. The
 * type input decides the icon, the sentence and the label of the dialog. The pixel directive on
 * the button supplies the view id, which the overlay later puts into the address of the upgrade
 * page. The overlay also gets the joined signal and sets it, and the host binding here then hides
 * the banner.
 */
import { Component, computed, input, signal } from '@angular/core';
import arrow from '@phosphor-icons/core/regular/arrow-right.svg';
import coins from '@phosphor-icons/core/regular/hand-coins.svg';
import growth from '@phosphor-icons/core/regular/trend-up.svg';
import type { UpgradeLift } from '../../../../contract/plans.ts';
import { pageParts } from '../../forms/page-parts';
import { priceParam } from '../../plans/plan-names';
import type { ShownPlans } from '../../plans/plan-prices';
import { dialogHost } from '../../overlay/modal-dialog';
import { AdPixelViewDirective } from '../../pixels/ad-pixel-view';
import { UpgradeLiftCompareOv } from './upgrade-lift-compare-ov';

/** Offers Premium by presenting one of its features. */
@Component({
  selector: 'upgrade-lift-compare',
  imports: [AdPixelViewDirective, pageParts],
  template: `
    <button
      class="qf-card"
      type="button"
      aria-haspopup="dialog"
      ad-pixel
      #ad="adPixel"
      ad-type="upgrade"
      adview-section="dashboard-credit-builder-banner"
      [addl-queries]="queries()"
      (click)="BannerClick(ad)"
    >
      <span class="qf-tile"><qf-icon [src]="is_cash_advance() ? coins : growth" /></span>
      <span>
        {{
          is_cash_advance()
            ? 'Cash advance is coming to Quillfin Premium.'
            : 'Build credit with the rent and bills that you pay anyway.'
        }}
        <span class="more">Learn more. <qf-icon [src]="arrow" /></span>
      </span>
    </button>
  `,
  styles: `
    button {
      display: flex;
      align-items: center;
      gap: var(--qf-3);
      width: 100%;
      border: 0;
      color: inherit;
      font: inherit;
      text-align: start;
    }
    .more {
      color: var(--qf-primary);
      font-weight: 620;
      white-space: nowrap;
    }
    .more qf-icon {
      width: 1em;
      height: 1em;
      vertical-align: -0.15em;
    }
  `,
  host: { '[hidden]': 'joined()' },
})
export class UpgradeLiftCompareComp {
  readonly type = input<UpgradeLift>('credit-builder');
  readonly upgrade_plan_info = input<ShownPlans>();

  /**
   * Templates can read only members of the class, so the imported icons are repeated as fields.
   */
  protected readonly arrow = arrow;
  protected readonly coins = coins;
  protected readonly growth = growth;
  protected readonly is_cash_advance = computed(() => this.type() === 'cash-advance');
  /**
   * The empty object keeps the destructuring from failing while the plans are not set. The
   * nickname is then undefined, and priceParam isn't called.
   */
  protected readonly queries = computed(() => {
    const { nickname } = this.upgrade_plan_info()?.QUILLFIN_PREMIUM ?? {};
    return { upgview_plan_id: nickname && priceParam(nickname) };
  });

  /** The member has just joined the waiting list. */
  protected readonly joined = signal(false);

  private readonly _dialog = dialogHost();

  protected BannerClick(ad: AdPixelViewDirective): void {
    // Skipped once the directive counts as clicked, whereas the dialog opens on each click. The
    // result isn't awaited, so a slow request doesn't delay the dialog.
    if (!ad.is_clicked) void ad.TriggerClickPixel({ should_return: true });
    const label = this.is_cash_advance() ? 'Cash Advance' : 'Credit Builder';
    // Hands over the signal itself. Its current value, a plain boolean, would give the overlay no
    // way to report back.
    const data = { type: this.type(), view_id: ad.viewId, joined: this.joined };
    void this._dialog.Ask(UpgradeLiftCompareOv, data, { withclose: true, label });
  }
}
