import { computed, Directive, signal } from '@angular/core';
import { API } from '../../../../../shared/api/api';
import { change } from '../../../../../shared/change/change';
import { events } from '../../../../../shared/core/events';
import { counted } from '../../../../../shared/util/numbers';
import { WidgetBase } from '../widget-base';

type AlertsType = '#CREDIT_ALERTS' | '#IDENTITY_ALERTS' | '#TRANSACTION_ALERTS';

/** The base of cards with alerts from the credit report. The alerts can be confirmed one at a time or together. */
@Directive()
export abstract class AlertsWidget<T extends AlertsType = AlertsType> extends WidgetBase<T> {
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

  private readonly _confirmation = change({
    send: (ids: string[], once) => API.fetch({ data: { action: 'timeline_confirm_all', ids }, silent: true, ...once }),
    says: (ids) => [counted(ids.length, 'alert'), ids.length === 1 ? 'was confirmed' : 'were confirmed'],
  });
  private readonly _undoing = change({
    send: async (ids: string[], once) => {
      for (const eventID of ids) {
        const data = { action: 'timeline_confirm', params: { eventID, value: null } } as const;
        events.emit('$app:alerts', (await API.fetch({ data, silent: true, ...once })).unread);
      }
    },
    says: () => ['the confirmation', 'was taken back'],
  });
  readonly confirming_all_alerts = computed(() => this._confirmation.busy() || this._undoing.busy());
  /** The ids of alerts that were just confirmed together, which can be undone. */
  readonly confirmed = signal<string[]>([]);
  readonly confirmed_alerts_text = computed(() => `${counted(this.confirmed().length, 'alert')} confirmed.`);

  async ConfirmAllEvents(ids: string[]): Promise<void> {
    const answer = await this._confirmation.run(ids);
    if (!answer) return;
    events.emit('$app:alerts', answer.unread);
    this.confirmed.set(ids);
    this.event.emit({ type: 'alerts-changed' });
  }

  /**
   * Undoes the confirmation. If that fails for some alerts, they stay confirmed. The card then loads the current state.
   */
  async UndoConfirmedAlerts(): Promise<void> {
    await this._undoing.run(this.confirmed());
    this.AfterConfirm();
  }

  /** Loads the next alerts, on all cards: they can show the same ones. */
  AfterConfirm(): void {
    this.confirmed.set([]);
    this.event.emit({ type: 'alerts-changed' });
  }
}
