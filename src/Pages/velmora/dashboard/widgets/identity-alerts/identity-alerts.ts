import { Component, computed, viewChild } from '@angular/core';
import { TimelineEvent } from '../../../../../shared/alerts/timeline-event';
import { ManageCreditLock } from '../../../../../shared/credit-lock/manage-credit-lock';
import { FitnessEventMarkAnimation } from '../../../../../shared/improvement/qfstride-mark';
import { AlertsWidget } from '../parts/alerts-widget';
import { WidgetCard } from '../parts/widget-card';

/** What is new about the member's identity. */
@Component({
  selector: 'identity-alerts',
  imports: [FitnessEventMarkAnimation, ManageCreditLock, TimelineEvent, WidgetCard],
  templateUrl: 'identity-alerts.html',
  styleUrl: 'identity-alerts.scss',
  // Texts of alerts may link to the lock.
  host: { '(click)': '_lock().OnClickDataLink($event)' },
})
export class IdentityAlerts extends AlertsWidget<'#IDENTITY_ALERTS'> {
  protected readonly _lock = viewChild.required(ManageCreditLock);
  protected readonly has_more_alerts = computed(() => (this.values()?.total ?? 0) > this.alerts().length);

  protected ConfirmAllEvents = (): Promise<void> => this._Confirm(this.waiting());
  protected ViewMore = (): void => this._Open('identity-protection/alerts');
}
