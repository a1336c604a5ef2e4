import { booleanAttribute, Component, computed, input } from '@angular/core';
import { formatMoney, formatTotal } from '../util/money';

/**
 * An amount on its own, with a small dollar sign and subdued cents. For amounts in rows, use the class `qf-money`.
 *
 *     <qf-figure [cents]="184216" />  $1,842        <qf-figure [cents]="111840" size="xl" with_cents />  $1,118.40
 */
@Component({
  selector: 'qf-figure',
  template: `
    <span [class]="look()">{{ sign() }}</span>
    <span [class]="look()"
      >{{ parts()[0] }}<span class="cents">{{ parts()[1] }}</span></span
    >
  `,
  styles: `
    :host {
      display: inline-flex;
      align-items: baseline;
      white-space: nowrap;
    }
  `,
})
export class MoneyFigure {
  /** null if the amount is unknown. */
  readonly cents = input.required<number | null>();
  readonly size = input<'md' | 'lg' | 'xl'>('lg');
  readonly with_cents = input(false, { transform: booleanAttribute });

  protected readonly look = computed(() => `qf-figure-${this.size()}`);
  protected readonly sign = computed(() => ((this.cents() ?? 0) < 0 ? '-' : ''));
  protected readonly parts = computed(() => {
    const cents = this.cents();
    if (cents === null) return ['—'];
    const text = this.with_cents() ? formatMoney(Math.abs(cents)) : formatTotal(Math.abs(cents));
    return text.split(/(?=\.)/);
  });
}
