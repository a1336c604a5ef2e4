/*
 * Offers the periods in a popup list, marks the selected one, and closes with the picked name,
 * which the opener can use to request that period's data.
 */
import { Component, computed } from '@angular/core';
import type { SpendingPeriod } from '../../../../contract/spending-trimmer.ts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { PopupList } from '../../../shared/overlay/popup-list';

/** Lets the member choose a period. Returns its name. */
@Component({
  selector: 'spending-trimmer-dates-popup',
  imports: [PopupList],
  template: `<popup-list [entries]="entries()" [active]="data().selected_date" (choose)="closeDialog?.($event)" />`,
})
export class SpendingTrimmerDatesPopup extends OverlayContent<
  { selected_date: string; spending_periods: readonly SpendingPeriod[] },
  string
> {
  /**
   * The displayDate is both value and label, so selected_date has to be a displayDate too.
   */
  protected readonly entries = computed(() =>
    this.data().spending_periods.map(({ displayDate }) => ({ value: displayDate, name: displayDate })),
  );
}
