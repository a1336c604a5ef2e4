import { Component, computed, input } from '@angular/core';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { formatTotal } from '../../../../../shared/util/money';

/** Spending in whole dollars. If refunds exceed it, it is a gain, such as "+$12". */
export const spentText = (cents: number): string => formatTotal(cents).replace('-', '+');
export const isGain = (cents: number): boolean => spentText(cents).startsWith('+');

/** The total spending. If refunds exceed it, it is shown as a gain. */
@Component({
  selector: 'spent-total',
  imports: [pageParts],
  template: `
    @if (is_gain()) {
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
  host: { '[class.qf-good]': 'is_gain()' },
})
export class SpentTotal {
  readonly cents = input.required<number>();
  protected readonly is_gain = computed(() => isGain(this.cents()));
  protected readonly abs = Math.abs;
}
