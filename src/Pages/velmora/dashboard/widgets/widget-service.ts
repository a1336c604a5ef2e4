/*
 * Holds the identity and settings of one card and carries its traffic with the service: loading
 * values, saving settings and deleting. Init has to run before the requests, because they read
 * widgetId and widgetType from plain fields. Saves and deletions pass through the queue in
 * WidgetOptionsService, so they take turns with those of the page's other cards. After a success,
 * a message on updates tells the subscribers what has changed.
 */
import { computed, inject, Injectable, signal } from '@angular/core';
import { Subject } from 'rxjs';
import type {
  ComparisonKey,
  PeriodKey,
  WidgetInsight,
  WidgetSettings,
  WidgetType,
  WidgetValues,
  WidgetWidth,
} from '../../../../../contract/dashboard.ts';
import { API, HttpFailure } from '../../../../shared/api/api';
import { change, type Once } from '../../../../shared/change/change';
import { events } from '../../../../shared/core/events';
import { accepted } from '../../../../shared/data/data-module';
import { today } from '../../../../shared/util/dates';
import { uniqid } from '../../../../shared/util/uniqid';
import { WidgetOptionsService } from './widget-options-service';

type Values = WidgetValues[WidgetType];

/** Messages between a card, its menu and its dialogs. */
export type WidgetUpdate =
  | { type: 'name' | 'content' | 'goal' | 'time' }
  | { type: 'size'; value: WidgetWidth }
  | { type: 'data'; value: { data: Values } }
  | { type: 'delete'; value: string }
  | { type: 'short-time-saving' | 'accounts-radio-saving'; value: boolean };

/**
 * A failed deletion with one of these statuses raises no error event. The failure is still thrown
 * to the caller.
 */
const unreported = [-1, -10, 408];
/** Settings that don't affect the card's values. */
const looks: (keyof WidgetSettings)[] = ['name', 'customName', 'width', 'column', 'goalAmount'];

/** The identity and the settings of a single card. Each card has its own instance. */
@Injectable()
export class WidgetService {
  readonly updates = new Subject<WidgetUpdate>();
  readonly widgetName = signal('');
  readonly widgetSettings = signal<WidgetSettings>({ name: '', width: 'NORMAL' });

  /** The accounts and labels that the card is limited to. An account of its own replaces those of the dashboard. */
  readonly limits = computed(() => {
    // Without a dashboard both lists are empty. With dashboard accounts ['a', 'b'], an own value
    // of 'all' gives ['a', 'b'] and an own value of 'b' gives ['b']. The labels come from the
    // dashboard in both cases.
    const { accounts = [], labels = [] } = this._page.dashboard()?.customizationOptions ?? {};
    const own = this.GetWidgetAccountRadio();
    return { accounts: own === 'all' ? accounts : [own], labels };
  });

  /** The day on which the card's periods end. */
  readonly today = computed(() => this._page.dashboard()?.today ?? today());

  widgetId = '';
  widgetType: WidgetType = '#CREDIT_SCORE';

  private readonly _page = inject(WidgetOptionsService);
  /**
   * Created once per instance, so all settings requests of this card carry the same id, and
   * another card's requests carry a different one.
   */
  private readonly _settIdCall = `widget-sett-call-${uniqid()}`;

  /**
   * Save reads the dashboard's name when it is called, not when the request's turn comes. A
   * deletion that waits in the queue therefore still goes to the dashboard on which it was asked
   * for.
   */
  private readonly _removal = change({
    send: (silent: boolean, once) => this._page.Save((name) => this._Delete(name, silent, once)),
    says: () => [`“${this.widgetName()}”`, 'was removed'],
  });

  Init({ id, type, sett }: WidgetInsight): void {
    this.widgetId = id;
    this.widgetType = type;
    this.widgetName.set(sett.name);
    this.widgetSettings.set(sett);
  }

  /**
   * Takes over settings that may have been changed elsewhere. Returns whether the card's values depend on the
   * difference.
   */
  Adopt({ sett }: WidgetInsight): boolean {
    // Read before the signal is overwritten, since the comparison at the end needs the old
    // settings.
    const before = this.widgetSettings();
    this.widgetName.set(sett.name);
    this.widgetSettings.set(sett);
    // Keys from both sides are needed: a setting that was dropped, such as accountId, exists only
    // in the old object and still counts as a difference.
    const keys = new Set([...Object.keys(before), ...Object.keys(sett)]) as Set<keyof WidgetSettings>;
    // Comparing as JSON makes nested values count by content instead of by reference. A new width
    // alone gives false, a new timeFrameOption gives true.
    return [...keys].some((key) => !looks.includes(key) && JSON.stringify(before[key]) !== JSON.stringify(sett[key]));
  }

  GetWidgetId = (): string => this.widgetId;
  GetWidgetName = (): string => this.widgetName();
  SetWidgetName = (name: string): void => this.widgetName.set(name);
  GetWidgetSize = (): WidgetWidth => this.widgetSettings().width;
  /**
   * A goal of 0 counts as no goal and becomes null.
   */
  GetWidgetGoal = (): number | null => this.widgetSettings().goalAmount || null;
  GetGraphDisplayOption = (): 'DAILY' | 'CUMMULATIVE' => this.widgetSettings().graphDisplayOption ?? 'CUMMULATIVE';
  GetWidgetAccountRadio = (): string => this.widgetSettings().accountId ?? 'all';

  /** The period, and the one to compare it with, if the member wants that. */
  GetTimePeriod(): [PeriodKey, ComparisonKey | null] {
    const { timeFrameOption = 'THIS_MONTH', previousTimeFrameOption = null } = this.widgetSettings();
    return [timeFrameOption, previousTimeFrameOption];
  }

  /**
   * Changes only the local signal and sends nothing. A null comparison stays in it until the
   * settings are replaced.
   */
  SetTimePeriod([timeFrameOption, previousTimeFrameOption]: [PeriodKey, ComparisonKey | null]): void {
    this.widgetSettings.update((sett) => ({ ...sett, timeFrameOption, previousTimeFrameOption }));
  }

  async GetWidgetValues(): Promise<{ data: Values } | { error: true }> {
    try {
      // Only the names of the dashboard and the card are sent, so a period that was set locally
      // but not saved is not part of the request.
      const data = { dashboardName: this._page.name(), widgetId: this.widgetId };
      const options = { method: 'POST', action: 'widgets/values', retry: 1, silent: true } as const;
      return accepted(await API.fetchV3({ ...options, data }));
    } catch (failure) {
      // Failed requests turn into a result that the card can show. Other errors are passed on, so
      // this method can still reject.
      if (!(failure instanceof HttpFailure)) throw failure;
      return { error: true };
    }
  }

  /** Saves settings. Rejects if that fails. `same_values`: the change doesn't affect the card's data. */
  async SaveWidgetChanges(sett: Partial<WidgetSettings>, same_values: boolean, once: Once): Promise<void> {
    // The settings are read inside the callback, when this save's turn has come. They then include
    // what an earlier save in the queue has adopted, instead of overwriting it with older values.
    const { data } = await this._page.Save(async (dashboardName) => {
      const changed: WidgetSettings = { ...this.widgetSettings(), name: this.widgetName(), ...sett };
      // A null comparison is left out of the widget that is sent, but its key still appears in the
      // changed list if it was part of sett.
      if (changed.previousTimeFrameOption === null) delete changed.previousTimeFrameOption;
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'widgets/dashboardsettings/widget-data',
        data: {
          dashboardName,
          widgetId: this.widgetId,
          widget: { ...changed, id: this.widgetId, type: this.widgetType },
          changed: Object.keys(sett) as (keyof WidgetSettings)[],
        },
        id: this._settIdCall,
        ...once,
      });
      // Adopted while the queue is still held, so the next save builds on these settings. If the
      // answer doesn't contain the card, the local ones stay.
      const own = answer.dashboard.widgets.find(({ id }) => id === this.widgetId);
      if (own) this.Adopt(own);
      return answer;
    });
    // Reached only after a successful save. The checks ask whether a key was passed, not whether
    // its value is different.
    if ('timeFrameOption' in sett) this.updates.next({ type: 'time' });
    if ('goalAmount' in sett) this.updates.next({ type: 'goal' });
    if (!same_values) this.updates.next({ type: 'data', value: { data } });
  }

  /** Never rejects. With `silent`, a failure isn't reported. */
  async DeleteWidget(silent = false): Promise<{ error: boolean }> {
    // Without a successful run no delete message goes out, so subscribers keep the card.
    if (!(await this._removal.run(silent))) return { error: true };
    this.updates.next({ type: 'delete', value: this.widgetId });
    return { error: false };
  }

  private async _Delete(name: string, silent: boolean, once: Once) {
    const params = { name, id: this.widgetId };
    try {
      return await API.fetchV3({
        method: 'DELETE',
        action: 'widgets/dashboardsettings/widget/:name/:id',
        params,
        ...once,
      });
    } catch (failure) {
      if (!silent && failure instanceof HttpFailure && !unreported.includes(failure.status)) {
        const { status, rayid, data } = failure;
        const sentrymsg = `Budgeting - Failed to delete a widget (id : ${params.id}; dashboard : ${name}; status: ${status})`;
        events.emit('$server:error', { status, rayid, data, sentrymsg, nooverlay: true });
      }
      // Thrown whether or not it was reported. Save then rejects and leaves the shared dashboard
      // as it was.
      throw failure;
    }
  }
}
