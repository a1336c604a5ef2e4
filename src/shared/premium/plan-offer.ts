import { Component, computed, input, output, viewChild } from '@angular/core';
import { onFreePlan } from '../plans/plan-names';
import { type Feature, planFeatures } from '../../../contract/plan-features.ts';
import { ngModalDialog } from '../overlay/modal-dialog';
import { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import type { Pairs } from '../pixels/pixel';
import { openUpsell } from './open-upsell';

/**
 * Replaces a feature that the member's plan doesn't include. The content describes the feature; below it are the plan
 * that has it and a button.
 */
@Component({
  selector: 'plan-offer',
  imports: [AdPixelViewDirective, ngModalDialog],
  template: `
    <ng-content />
    <button
      ad-pixel
      #ad="adPixel"
      class="qf-tag plan"
      type="button"
      ad-type="upgrade"
      [adview-section]="section()"
      [addl-queries]="queries()"
      [ad-disabled]="!is_basic"
      [attr.aria-label]="plan() + ': ' + label()"
      (click)="Offer(ad)"
    >
      {{ plan() }}
    </button>
    <modal-dialog />
  `,
  styleUrl: 'plan-offer.scss',
})
export class PlanOffer {
  readonly feature = input.required<Feature>();
  /** The section name for the pixels. `queries` adds more data to them. */
  readonly section = input.required<string>();
  readonly queries = input<Pairs>({});
  /** The member has closed the offer. They may have bought the plan. */
  readonly done = output();

  protected readonly label = computed(() => planFeatures[this.feature()].name);
  protected readonly plan = computed(() =>
    planFeatures[this.feature()].plan === 'premium_plus' ? 'Premium+' : 'Premium',
  );
  protected readonly is_basic = onFreePlan();
  private readonly _host = viewChild.required(ngModalDialog);

  protected async Offer(ad: AdPixelViewDirective): Promise<void> {
    await openUpsell(this._host(), this.feature(), { ad });
    this.done.emit();
  }
}
