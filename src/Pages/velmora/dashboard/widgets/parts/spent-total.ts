import { Component, input } from '@angular/core';
import { MoneyFigure } from '../../../../../shared/display/money-figure';

/** The total spending. If refunds exceed it, it is shown as a gain. */
@Component({
  selector: 'spent-total',
  imports: [MoneyFigure],
  template: `
    @if (cents() < 0) {
      <span class="qf-figure-lg">+</span>
    }
    <qf-figure [cents]="abs(cents())" />
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: baseline;
    }
  `,
  host: { '[class.qf-good]': 'cents() < 0' },
})
export class SpentTotal {
  readonly cents = input.required<number>();
  protected readonly abs = Math.abs;
}
