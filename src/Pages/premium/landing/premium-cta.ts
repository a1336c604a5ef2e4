import { booleanAttribute, Component, input, output } from '@angular/core';
import { pageParts } from '../../../shared/forms/page-parts';
import { AdPixelViewDirective } from '../../../shared/pixels/ad-pixel-view';

/** A button that leads to a plan. The mark beside it refers to the terms of the price. */
@Component({
  selector: 'premium-cta',
  imports: [AdPixelViewDirective, pageParts],
  template: `
    <button
      class="qf-button"
      type="button"
      ad-pixel
      #ad="adPixel"
      ad-type="upgrade"
      [adview-section]="section()"
      [busy]="submitting()"
      (click)="chosen.emit(ad)"
    >
      {{ label() }}
    </button>
    @if (with_dagger()) {
      <button class="dagger" type="button" aria-label="About this price" (click)="explain.emit()">†</button>
    }
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      margin-top: var(--qf-3);
    }
    .qf-button {
      flex: 1;
    }
    .dagger {
      width: var(--qf-touch);
      height: var(--qf-touch);
      margin-right: -12px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }
  `,
})
export class PremiumCta {
  readonly label = input.required<string>();
  /** The part of the page that contains the button, for the pixels. */
  readonly section = input.required<string>();
  readonly submitting = input(false);
  readonly with_dagger = input(false, { transform: booleanAttribute });
  readonly chosen = output<AdPixelViewDirective>();
  readonly explain = output();
}
