import { Component, computed, inject, input } from '@angular/core';
import { onFreePlan } from '../plans/plan-names';
import { type Feature, planFeatures } from '../../../contract/plan-features.ts';
import { ngModalDialog } from '../overlay/modal-dialog';
import { PageFrame } from '../page/page-frame';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { openUpsell } from './open-upsell';
import { planPairs } from './plan-pairs';

/**
 * Replaces a feature that the member's plan doesn't include. The content describes the feature; below it are the plan
 * that has it and a button.
 */
@Component({
  selector: 'plan-offer',
  imports: [AdPixelViewDirective],
  template: `
    <ng-content />
    <button
      ad-pixel
      #ad="adPixel"
      class="qf-tag plan"
      type="button"
      ad-type="upgrade"
      [adview-section]="section()"
      [addl-queries]="pairs() ?? {}"
      [ad-view-trigger]="pairs() !== null"
      [ad-disabled]="!is_basic"
      [attr.aria-label]="plan() + ': ' + label()"
      (click)="Offer(ad)"
    >
      {{ plan() }}
    </button>
  `,
  styleUrl: 'plan-offer.scss',
})
export class PlanOffer {
  readonly feature = input.required<Feature>();
  /** The section name for the pixels. */
  readonly section = input.required<string>();

  protected readonly label = computed(() => planFeatures[this.feature()].name);
  protected readonly plan = computed(() =>
    planFeatures[this.feature()].plan === 'premium_plus' ? 'Premium+' : 'Premium',
  );
  protected readonly pairs = planPairs(this.feature);
  protected readonly is_basic = onFreePlan();
  private readonly _page = inject(PageFrame);

  protected async Offer(ad: AdPixelViewDirective): Promise<void> {
    // The overlay belongs to the page, because the page removes this offer as soon as the plan is bought.
    const host = this._page.place.createComponent(ngModalDialog);
    await openUpsell(host.instance, this.feature(), { ad });
    host.destroy();
  }
}
