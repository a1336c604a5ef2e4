import { Component, input } from '@angular/core';
import type { PriceLine as Line } from './price-texts';

/** What an upgrade costs, in a sentence. */
@Component({
  selector: 'price-line',
  template: `{{ line().text }}@if (line().list; as list) {&nbsp;<s>{{ list }}</s>&nbsp;{{ line().after }}}`,
  styles: `
    s {
      color: var(--qf-muted);
    }
  `,
})
export class PriceLine {
  readonly line = input.required<Line>();
}
