import { Component, computed, input, signal } from '@angular/core';
import type { PeriodKey } from '../../../../../../contract/dashboard.ts';
import { change } from '../../../../../shared/change/change';
import { mayEdit } from '../../../../../shared/session/user-session';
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
  host: { '[hidden]': '!may_edit' },
})
export class WidgetOptionShortTime {
  readonly widgetService = input.required<WidgetService>();

  protected readonly may_edit = mayEdit();
  protected readonly periods = currentTimeOptions.filter(({ value }) => value !== 'ALL_TIME');
  /** The period that is being saved. */
  private readonly _next = signal<PeriodKey | null>(null);
  protected readonly period = computed(() => this._next() ?? this.widgetService().GetTimePeriod()[0]);
  private readonly _change = change({
    send: (timeFrameOption: PeriodKey, once) =>
      this.widgetService().SaveWidgetChanges({ timeFrameOption }, false, once),
    says: () => ['the period', 'was changed'],
  });

  protected async SelectPeriod(period: PeriodKey): Promise<void> {
    this._next.set(period);
    if (this._change.busy()) return;
    const { updates } = this.widgetService();
    updates.next({ type: 'short-time-saving', value: true });
    // The member may choose again while the first choice is being saved.
    let saved: PeriodKey | null = null;
    for (let next = this._next(); next && next !== saved; next = this._next())
      if (await this._change.run(next)) saved = next;
      else break;
    this._next.set(null);
    updates.next({ type: 'short-time-saving', value: false });
  }
}
