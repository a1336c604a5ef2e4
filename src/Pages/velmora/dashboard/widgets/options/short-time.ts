import { Component, computed, input } from '@angular/core';
import type { PeriodKey } from '../../../../../../contract/dashboard.ts';
import { HttpFailure } from '../../../../../shared/api/api';
import type { WidgetService } from '../widget-service';
import { ChoiceChips } from './choice-chips';
import { currentTimeOptions } from './periods';

/** The choice of period on the card itself. A choice is saved right away. */
@Component({
  selector: 'widget-option-short-time',
  imports: [ChoiceChips],
  template: `
    <choice-chips label="Time period" [choices]="periods" [value]="period()" (valueChange)="SelectPeriod($event)" />
  `,
  // On phones, the periods are only in the menu, so that the figure comes first.
  styles: `
    :host {
      display: block;
      margin-bottom: 12px;
    }
    @media (width < 768px) {
      :host {
        display: none;
      }
    }
  `,
})
export class WidgetOptionShortTime {
  readonly widgetService = input.required<WidgetService>();

  protected readonly periods = currentTimeOptions.filter(({ value }) => value !== 'THIS_MONTH' && value !== 'ALL_TIME');
  protected readonly period = computed(() => this.widgetService().GetTimePeriod()[0]);

  protected async SelectPeriod(timeFrameOption: PeriodKey): Promise<void> {
    const service = this.widgetService();
    service.updates.next({ type: 'short-time-saving', value: true });
    try {
      await service.SaveWidgetChanges({ timeFrameOption });
    } catch (failure) {
      // The card keeps the stored period.
      if (!(failure instanceof HttpFailure)) throw failure;
    } finally {
      service.updates.next({ type: 'short-time-saving', value: false });
    }
  }
}
