/*
 * Turns the member's credit report values into a card with alerts and at most two suggestions
 * beside them. AlertsWidget supplies the values and the alerts; new data first passes through
 * _SetData, which drops unusable suggestions, and the computed fields then cut and count what is
 * left.
 */
import { Component, computed } from '@angular/core';
import type { CreditAlertValues } from '../../../../../../contract/dashboard.ts';
import { TimelineEvent } from '../../../../../shared/timeline/timeline-event';
import { isUsable } from '../../../../../shared/improvement/fitness-data';
import { ImprovementAlert } from '../../../../../shared/improvement/improvement-alert';
import { AlertsWidget } from '../parts/alerts-widget';
import { BulkConfirm } from '../parts/bulk-confirm';
import { WidgetCard } from '../parts/widget-card';

/** The number of suggestions next to the alerts. The tasks page has all of them. */
const most_improvements = 2;

/** New alerts from the credit report, and suggestions for a better score. */
@Component({
  selector: 'credit-alerts',
  imports: [BulkConfirm, ImprovementAlert, TimelineEvent, WidgetCard],
  templateUrl: 'credit-alerts.html',
  styleUrl: '../parts/alerts-widget.scss',
})
export class CreditAlerts extends AlertsWidget<'#CREDIT_ALERTS'> {
  protected readonly final_message = 'Hooray! You’re all caught up.';
  protected readonly creditImprovementAlerts = computed(
    () => this.values()?.creditImprovementAlerts.slice(0, most_improvements) ?? [],
  );
  /**
   * Suggestions alone are enough to count: no alerts and one suggestion give 0 + 1 > 0.
   */
  protected readonly has_alerts = computed(() => this.alerts().length + this.creditImprovementAlerts().length > 0);

  /**
   * Filters before the values are stored, so that the cut to two sees usable suggestions. If the
   * first of three is unusable, the other two are shown; cutting first would leave one.
   */
  protected override _SetData({ data }: { data: CreditAlertValues }): void {
    super._SetData({ data: { ...data, creditImprovementAlerts: data.creditImprovementAlerts.filter(isUsable) } });
  }

  protected ViewMore = (): void => this._Open('timeline');
  protected ViewTasks = (): void => this._Open('tasks');
}
