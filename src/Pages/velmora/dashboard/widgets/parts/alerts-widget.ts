import { computed, Directive, inject, signal } from '@angular/core';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { events } from '../../../../../shared/core/events';
import { accepted } from '../../../../../shared/data/data-module';
import { ClearTimelineEvents } from '../../../../../shared/data/report-data';
import { Toast } from '../../../../../shared/overlay/toast';
import { counted } from '../../../../../shared/util/numbers';
import { WidgetBase } from '../widget-base';

const silent = { silent: true, events: false };

type AlertsType = '#CREDIT_ALERTS' | '#IDENTITY_ALERTS' | '#TRANSACTION_ALERTS';

/** The base of cards with alerts from the credit report. The alerts can be confirmed one at a time or together. */
@Directive()
export abstract class AlertsWidget<T extends AlertsType = AlertsType> extends WidgetBase<T> {
  private readonly _toast = inject(Toast);

  protected readonly alerts = computed(() => this.values()?.alerts ?? []);
  /** The ids of all unconfirmed alerts. It doesn't include alerts that the member has reported as wrong. */
  protected readonly waiting = computed(() => this.values()?.waiting ?? []);

  /** The ids of the unconfirmed alerts that are visible on the card. */
  protected readonly visible = computed(() =>
    this.alerts().flatMap(({ eventId }) => (this.waiting().includes(eventId) ? [eventId] : [])),
  );
  /** The buttons that confirm several alerts at once. */
  readonly bulks = computed(() => {
    const [visible, waiting] = [this.visible(), this.waiting()];
    const all = { text: `Confirm all ${waiting.length} alerts`, ids: waiting };
    const below = { text: `Confirm ${counted(visible.length, 'alert')} below`, ids: visible };
    return [...(visible.length ? [below] : []), ...(visible.length && waiting.length > 3 ? [all] : [])];
  });

  readonly confirming_all_alerts = signal(false);
  /** The ids of alerts that were just confirmed together, which can be undone. */
  readonly confirmed = signal<string[]>([]);
  readonly confirmed_alerts_text = computed(() => `${counted(this.confirmed().length, 'alert')} confirmed.`);

  async ConfirmAllEvents(ids: string[]): Promise<void> {
    await this._Changing(async () => {
      const { unread } = accepted(await API.fetch({ data: { action: 'timeline_confirm_all', ids }, ...silent }));
      events.emit('$app:alerts', unread);
      this.confirmed.set(ids);
      this.event.emit({ type: 'alerts-changed' });
    });
  }

  /**
   * Undoes the confirmation. If that fails for some alerts, they stay confirmed. The card then loads the current state.
   */
  async UndoConfirmedAlerts(): Promise<void> {
    await this._Changing(async () => {
      for (const eventID of this.confirmed()) {
        const data = { action: 'timeline_confirm', params: { eventID, value: null } } as const;
        const { unread } = accepted(await API.fetch({ data, ...silent }));
        events.emit('$app:alerts', unread);
      }
    });
    this.AfterConfirm();
  }

  /** Loads the next alerts, on all cards: they can show the same ones. */
  AfterConfirm(): void {
    this.confirmed.set([]);
    this.event.emit({ type: 'alerts-changed' });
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
}
