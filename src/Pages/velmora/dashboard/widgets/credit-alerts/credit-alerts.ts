import { Component, computed, inject, signal } from '@angular/core';
import type { CreditAlertValues } from '../../../../../../contract/dashboard.ts';
import { TimelineEvent } from '../../../../../shared/alerts/timeline-event';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { events } from '../../../../../shared/core/events';
import { accepted } from '../../../../../shared/data/data-module';
import { ClearTimelineEvents } from '../../../../../shared/data/report-data';
import { isUsable } from '../../../../../shared/improvement/fitness-data';
import { ImprovementAlert } from '../../../../../shared/improvement/improvement-alert';
import { FitnessEventMarkAnimation } from '../../../../../shared/improvement/qfstride-mark';
import { Toast } from '../../../../../shared/overlay/toast';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

/** So many suggestions stand beside the news; the tasks page has all of them. */
const most_improvements = 2;
const silent = { silent: true, events: false };

/** What is new in the member's credit report, and what could lift their score. */
@Component({
  selector: 'credit-alerts',
  imports: [FitnessEventMarkAnimation, ImprovementAlert, TimelineEvent, WidgetCard],
  templateUrl: 'credit-alerts.html',
  styleUrl: 'credit-alerts.scss',
})
export class CreditAlerts extends WidgetBase<'#CREDIT_ALERTS'> {
  private readonly _toast = inject(Toast);

  protected readonly final_message = 'Hooray! You’re all caught up.';
  protected readonly alerts = computed(() => this.values()?.alerts ?? []);
  protected readonly waiting = computed(() => this.values()?.waiting ?? []);
  /** Those on the card that "confirm" is about: who said that an event is wrong hasn't changed their mind. */
  protected readonly visible = computed(() =>
    this.alerts().flatMap(({ eventId }) => (this.waiting().includes(eventId) ? [eventId] : [])),
  );
  protected readonly creditImprovementAlerts = computed(
    () => this.values()?.creditImprovementAlerts.slice(0, most_improvements) ?? [],
  );
  protected readonly has_alerts = computed(() => this.alerts().length + this.creditImprovementAlerts().length > 0);

  protected readonly confirming_all_alerts = signal(false);
  /** Just confirmed together: they can come back. */
  protected readonly confirmed = signal<string[]>([]);
  protected readonly confirmed_alerts_text = computed(() => {
    const count = this.confirmed().length;
    return `${count} ${count === 1 ? 'alert' : 'alerts'} confirmed.`;
  });

  protected override _SetData({ data }: { data: CreditAlertValues }): void {
    super._SetData({ data: { ...data, creditImprovementAlerts: data.creditImprovementAlerts.filter(isUsable) } });
  }

  /** Those on the card, or all that wait. */
  protected async ConfirmAllEvents(only_visible = true): Promise<void> {
    const ids = only_visible ? this.visible() : this.waiting();
    await this._Changing(async () => {
      const { unread } = accepted(await API.fetch({ data: { action: 'timeline_confirm_all', ids }, ...silent }));
      events.emit('$app:alerts', unread);
      this.confirmed.set(ids);
    });
  }

  protected async UndoConfirmedAlerts(): Promise<void> {
    await this._Changing(async () => {
      for (const eventID of this.confirmed()) {
        const data = { action: 'timeline_confirm', params: { eventID, value: null } } as const;
        const { unread } = accepted(await API.fetch({ data, ...silent }));
        events.emit('$app:alerts', unread);
      }
    });
    this.confirmed.set([]);
  }

  /** The next ones take their places. */
  protected AfterConfirm(): void {
    this.confirmed.set([]);
    void this._GetData();
  }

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

  protected ViewMore = (): void => this._Open('timeline');
  protected ViewTasks = (): void => this._Open('tasks');
}
