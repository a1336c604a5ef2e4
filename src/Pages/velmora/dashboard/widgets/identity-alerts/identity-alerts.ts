import { Component, computed, inject, signal, viewChild } from '@angular/core';
import { TimelineEvent } from '../../../../../shared/alerts/timeline-event';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { events } from '../../../../../shared/core/events';
import { ManageCreditLock } from '../../../../../shared/credit-lock/manage-credit-lock';
import { accepted } from '../../../../../shared/data/data-module';
import { ClearTimelineEvents } from '../../../../../shared/data/report-data';
import { FitnessEventMarkAnimation } from '../../../../../shared/improvement/qfstride-mark';
import { Toast } from '../../../../../shared/overlay/toast';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

const silent = { silent: true, events: false };

/** What is new about the member's identity. */
@Component({
  selector: 'identity-alerts',
  imports: [FitnessEventMarkAnimation, ManageCreditLock, TimelineEvent, WidgetCard],
  templateUrl: 'identity-alerts.html',
  styleUrl: 'identity-alerts.scss',
  // Texts of alerts may link to the lock.
  host: { '(click)': '_lock().OnClickDataLink($event)' },
})
export class IdentityAlerts extends WidgetBase<'#IDENTITY_ALERTS'> {
  protected readonly _lock = viewChild.required(ManageCreditLock);
  private readonly _toast = inject(Toast);

  protected readonly alerts = computed(() => this.values()?.alerts ?? []);
  /** Who said that one is wrong hasn't changed their mind: "confirm all" isn't about it. */
  protected readonly waiting = computed(() => this.values()?.waiting ?? []);
  protected readonly has_more_alerts = computed(() => (this.values()?.total ?? 0) > this.alerts().length);

  protected readonly confirming_all_alerts = signal(false);
  /** Just confirmed together: they can come back. */
  protected readonly confirmed = signal<string[]>([]);
  protected readonly confirmed_alerts_text = computed(() => `${this.confirmed().length} alerts confirmed.`);

  protected async ConfirmAllEvents(): Promise<void> {
    const ids = this.waiting();
    await this._Changing(async () => {
      const { unread } = accepted(await API.fetch({ data: { action: 'timeline_confirm_all', ids }, ...silent }));
      events.emit('$app:alerts', unread);
      this.confirmed.set(ids);
    });
  }

  /** Those that couldn't be taken back stay confirmed; the card then shows what is. */
  protected async UndoConfirmedAlerts(): Promise<void> {
    await this._Changing(async () => {
      for (const eventID of this.confirmed()) {
        const data = { action: 'timeline_confirm', params: { eventID, value: null } } as const;
        const { unread } = accepted(await API.fetch({ data, ...silent }));
        events.emit('$app:alerts', unread);
      }
    });
    this.AfterConfirm();
  }

  /** The next ones take their places. */
  protected AfterConfirm(): void {
    this.confirmed.set([]);
    void this._GetData();
  }

  protected ViewMore = (): void => this._Open('identity-protection/alerts');

  private async _Changing(change: () => Promise<void>): Promise<void> {
    if (this.confirming_all_alerts()) return;
    this.confirming_all_alerts.set(true);
    try {
      await change();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      void this._toast.Show(failure.message);
    } finally {
      ClearTimelineEvents();
      this.confirming_all_alerts.set(false);
    }
  }
}
