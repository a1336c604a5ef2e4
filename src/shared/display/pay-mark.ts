import { Component, input } from '@angular/core';
import ok from '@phosphor-icons/core/bold/check-bold.svg';
import type { PayCell } from '../util/pay-history';
import { Icon } from './icon';

/** The text of a month for screen readers. A late month counts as late even if the number of days is missing. */
export function cellWords({ class: status, value }: Pick<PayCell, 'class' | 'value'>): string {
  if (status === 'bf-icon-ok') return 'on time';
  if (status === 'grey') return 'not reported';
  return value ? `${value} days late` : 'late';
}

/** One month of a payment history: a check mark, the number of days that a payment was late, or a dash. */
@Component({
  selector: 'qf-pay-mark',
  imports: [Icon],
  template: `
    @switch (cell().class) {
      @case ('bf-icon-ok') {
        <qf-icon [src]="ok" />
      }
      @case ('grey') {
        –
      }
      @default {
        {{ cell().value }}
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
      background: var(--qf-bad-tint);
      color: var(--qf-bad);
      font-weight: 680;
      font-stretch: 82%;
    }
    :host(.bf-icon-ok) {
      background: var(--qf-good-tint);
      color: var(--qf-good);
    }
    :host(.grey) {
      background: var(--qf-sunken);
      color: var(--qf-muted);
    }
    qf-icon {
      width: 50%;
      height: 50%;
    }
  `,
  host: { 'aria-hidden': 'true', '[class]': 'cell().class' },
})
export class PayMark {
  readonly cell = input.required<Pick<PayCell, 'class' | 'value'>>();

  protected readonly ok = ok;
}
