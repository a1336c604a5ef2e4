/*
 * Renders a sentence around an optional struck-through price. Without a list price, the text that
 * follows it is left out too.
 */
import { Component, input } from '@angular/core';
import type { PriceText } from '../plans/price-texts';

/** A sentence that says what an upgrade costs. */
@Component({
  selector: 'price-line',
  template: `
    {{ line().text }}
    @if (line().list; as list) {
      <s>{{ list }}</s> {{ line().after }}
    }
  `,
  styles: `
    s {
      margin: 0 0.2em;
      color: var(--qf-muted);
    }
  `,
})
export class PriceLine {
  readonly line = input.required<PriceText>();
}
