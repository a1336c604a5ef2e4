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
  private readonly _text = computed(() => {
    const cents = this.cents();
    return cents === null ? '—' : this.with_cents() ? formatMoney(cents) : formatTotal(cents);
  });
  protected readonly sign = computed(() => (this._text().startsWith('-') ? '-' : ''));
  protected readonly parts = computed(() =>
    this._text()
      .replace('-', '')
      .split(/(?=\.)/),
  );
}
