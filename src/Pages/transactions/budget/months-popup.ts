import { Component, computed } from '@angular/core';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { PopupList } from '../../../shared/overlay/popup-list';
import { monthText, shiftMonth } from './budget-rules';

/** Lets the member pick a month, up to a year before or after the current selection. */
@Component({
  selector: 'months-popup',
  imports: [PopupList],
  template: `<popup-list [entries]="months()" [active]="data().selected_month" (choose)="closeDialog?.($event)" />`,
})
export class MonthsPopup extends OverlayContent<{ selected_month: string }, string> {
  protected readonly months = computed(() =>
    Array.from({ length: 25 }, (_, i) => shiftMonth(this.data().selected_month, i - 12)).map((month) => ({
      value: month,
      name: monthText(month),
    })),
  );
}
