/*
 * Joins the last button of a page to the terms of its price. The inputs go down unchanged to the
 * button, and a press comes back up through chosen with the button's pixel directive, so the
 * parent decides what follows. The dagger is dealt with here: explain scrolls to the terms below.
 * The yearly and trial flags are strict comparisons, so an empty price counts as neither.
 */
import { Component, ElementRef, inject, input, output, viewChild } from '@angular/core';
import { ScrollerService } from '../../../shared/directives/scroller-service';
import type { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';
import type { Price } from '../../../shared/plans/price-texts';
import { UpgradeDisclouser } from '../../../shared/premium/upgrade-disclouser';
import { PremiumCta } from './premium-cta';

/** The end of a landing page: the button for the plan again, and the terms of its price. */
@Component({
  selector: 'landing-end',
  imports: [PremiumCta, UpgradeDisclouser],
  template: `
    <premium-cta
      [section]="section()"
      [label]="label()"
      [with_dagger]="with_dagger()"
      [submitting]="submitting()"
      (chosen)="chosen.emit($event)"
      (explain)="ScrollToDisc()"
    />
    <upgrade-disclouser
      #disclosures
      [is_qf_premium_annual]="price().recurringInterval === 'YEAR'"
      [is_free_trial]="price().freeTrial === true"
      [free_trial_duration]="price().freeTrialDurationInDays"
    />
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-5);
    }
    upgrade-disclouser {
      padding: 0 4px;
    }
    @media (width >= 900px) {
      premium-cta {
        justify-self: center;
        width: 420px;
      }
    }
  `,
})
export class LandingEnd {
  readonly section = input.required<string>();
  readonly label = input.required<string>();
  readonly with_dagger = input.required<boolean>();
  readonly submitting = input.required<boolean>();
  readonly price = input.required<Price>();
  readonly chosen = output<AdPixelViewDirective>();

  private readonly _scroller = inject(ScrollerService);
  /**
   * The template variable sits on a component, so without read the query would return its instance
   * instead of the host element that scrolling needs.
   */
  private readonly _disclosures = viewChild.required('disclosures', { read: ElementRef });

  ScrollToDisc(): void {
    // Nothing waits for the scrolling to end.
    void this._scroller.scrollTo({ target: this._disclosures().nativeElement as Element });
  }
}
