import { afterNextRender, Component, computed, ElementRef, inject } from '@angular/core';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { monthText, shiftMonth } from './budget-rules';

/** A year back and a year ahead of a month. The result is the one that was chosen. */
@Component({
  selector: 'months-popup',
  template: `
    @for (month of months(); track month) {
      <button
        class="month"
        type="button"
        [class.selected]="month === data().selected_month"
        [attr.aria-current]="month === data().selected_month ? 'date' : null"
        (click)="closeDialog?.(month)"
      >
        {{ monthText(month) }}
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      width: 220px;
      max-height: 320px;
      margin: -4px 0;
      overflow-y: auto;
    }
    .month {
      min-height: var(--qf-touch);
      padding: 8px 16px;
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
      text-align: left;
    }
    .selected {
      color: var(--qf-primary);
      font-weight: 640;
    }
  `,
})
export class MonthsPopup extends OverlayContent<{ selected_month: string }, string> {
  protected readonly monthText = monthText;
  protected readonly months = computed(() =>
    Array.from({ length: 25 }, (_, i) => shiftMonth(this.data().selected_month, i - 12)),
  );

  constructor() {
    super();
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => host.querySelector('.selected')?.scrollIntoView({ block: 'center' }));
  }
}
