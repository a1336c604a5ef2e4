/*
 * Shows the alerts from the card's values that pass isUsable, two at first, with a button for the
 * others. That filtered list drives the rows, the count on the button and whether the disclosure
 * appears. When an alert reports that it is done, the card calls _GetData again, and the new
 * values flow through the same signals.
 */
import { Component, computed, signal } from '@angular/core';
import { isUsable } from '../../../../../shared/improvement/fitness-data';
import { ImprovementAlert } from '../../../../../shared/improvement/improvement-alert';
import { AdDisclosure } from '../parts/ad-disclosure';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

/** The number of suggestions before "View all". */
const few = 2;

/** Offers that would be cheaper for the member than their current cards and loans. */
@Component({
  selector: 'savings-alerts',
  imports: [AdDisclosure, ImprovementAlert, WidgetCard],
  template: `
    <widget-card [widget]="this">
      @for (alert of shown(); track alert.uuid) {
        <improvement-alert
          view="savings"
          [data]="alert"
          [report-cc-data]="values()?.creditReportCards ?? []"
          (onDone)="_GetData()"
        />
      } @empty {
        <p class="qf-muted">{{ final_message }}</p>
      }
      @if (alerts().length > few) {
        <button class="qf-link" type="button" [attr.aria-expanded]="show_all_alerts()" (click)="ViewAllAlerts()">
          {{ show_all_alerts() ? 'Show fewer alerts' : 'View all ' + alerts().length + ' alerts' }}
        </button>
      }
      @if (alerts().length) {
        <ad-disclosure title="Savings & Ad Disclosure">
          What you save is our estimate, from your profile and the terms of the offers.
        </ad-disclosure>
      }
    </widget-card>
  `,
  styles: `
    improvement-alert + improvement-alert {
      margin-top: 16px;
      padding-top: 16px;
      border-top: 1px solid var(--qf-line);
    }
    p {
      margin: 0;
    }
  `,
})
export class SavingsAlert extends WidgetBase<'#SAVINGS_ALERTS'> {
  protected readonly few = few;
  protected readonly final_message = "Hooray! You're all caught up.";
  /**
   * Filtered before counting: if 4 alerts arrive and 1 isn't usable, the button says "View all 3
   * alerts". Null values give an empty list.
   */
  protected readonly alerts = computed(() => this.values()?.alerts.filter(isUsable) ?? []);
  /**
   * Stays as it is when the data is loaded again, so an expanded list remains expanded.
   */
  protected readonly show_all_alerts = signal(false);
  protected readonly shown = computed(() => (this.show_all_alerts() ? this.alerts() : this.alerts().slice(0, few)));

  protected ViewAllAlerts(): void {
    this.show_all_alerts.update((all) => !all);
    // The card's height changes with the number of alerts.
    this.event.emit({ type: 'content' });
  }
}
