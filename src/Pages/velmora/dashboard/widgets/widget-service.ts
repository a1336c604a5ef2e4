import { Injectable, signal } from '@angular/core';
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
import { events } from '../../../../shared/core/events';
import { accepted } from '../../../../shared/data/data-module';
import { uniqid } from '../../../../shared/util/uniqid';
import { ClearDashboards } from './dashboards-data';

type Values = WidgetValues[WidgetType];

/** Messages between a card, its menu and its dialogs. */
export type WidgetUpdate =
  | { type: 'name' | 'content' | 'goal' | 'time' }
  | { type: 'size'; value: WidgetWidth }
  | { type: 'data'; value: { data: Values } }
  | { type: 'delete'; value: string }
  | { type: 'short-time-saving' | 'accounts-radio-saving'; value: boolean };

const unreported = [-1, -10, 408];

/** The identity and the settings of a single card. Each card has its own instance. */
@Injectable()
export class WidgetService {
  readonly updates = new Subject<WidgetUpdate>();
  readonly widgetName = signal('');
  readonly widgetSettings = signal<WidgetSettings>({ name: '', width: 'NORMAL' });

  widgetId = '';
  widgetType: WidgetType = '#CREDIT_SCORE';
  dashboardName = '';

  private readonly _settIdCall = `widget-sett-call-${uniqid()}`;
  /** A card's changes are saved one after the other, because each is based on the result of the last. */
  private _saving: Promise<unknown> = Promise.resolve();

  Init({ id, type, sett }: WidgetInsight, dashboard: string): void {
    this.widgetId = id;
    this.widgetType = type;
    this.dashboardName = dashboard;
    this.widgetName.set(sett.name);
    this.widgetSettings.set(sett);
  }

  GetWidgetId = (): string => this.widgetId;
  GetWidgetName = (): string => this.widgetName();
  SetWidgetName = (name: string): void => this.widgetName.set(name);
  GetWidgetSize = (): WidgetWidth => this.widgetSettings().width;
  GetWidgetGoal = (): number | null => this.widgetSettings().goalAmount || null;
  GetGraphDisplayOption = (): 'DAILY' | 'CUMMULATIVE' => this.widgetSettings().graphDisplayOption ?? 'CUMMULATIVE';
  GetWidgetAccountRadio = (): string => this.widgetSettings().accountId ?? 'all';

  GetTimePeriod(): [PeriodKey, ComparisonKey | null] {
    const { timeFrameOption = 'THIS_MONTH', previousTimeFrameOption = 'PREVIOUS_PERIOD' } = this.widgetSettings();
    return [timeFrameOption, previousTimeFrameOption];
  }

  SetTimePeriod([timeFrameOption, previousTimeFrameOption]: [PeriodKey, ComparisonKey | null]): void {
    this.widgetSettings.update((sett) => ({ ...sett, timeFrameOption, previousTimeFrameOption }));
  }

  async GetWidgetValues(): Promise<{ data: Values } | { error: true }> {
    try {
      const data = { dashboardName: this.dashboardName, widgetId: this.widgetId };
      const options = { method: 'POST', action: 'widgets/values', retry: 1, silent: true } as const;
      return accepted(await API.fetchV3({ ...options, data }));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      return { error: true };
    }
  }

  /** Saves settings. Rejects if that fails. `same_values`: the change doesn't affect the card's data. */
  SaveWidgetChanges(sett: Partial<WidgetSettings>, same_values = false): Promise<void> {
    const saved = this._saving.then(() => this._Save(sett, same_values));
    this._saving = saved.catch(() => undefined);
    return saved;
  }

  /** Never rejects. With `silent`, a failure isn't shown, only returned. */
  async DeleteWidget(silent = false): Promise<{ error: boolean }> {
    const params = { name: this.dashboardName, id: this.widgetId };
    try {
      accepted(
        await API.fetchV3({
          method: 'DELETE',
          action: 'widgets/dashboardsettings/widget/:name/:id',
          params,
          events: false,
        }),
      );
      ClearDashboards(this.dashboardName);
      this.updates.next({ type: 'delete', value: this.widgetId });
      return { error: false };
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      const { status, rayid, data } = failure;
      const sentrymsg = `Budgeting - Failed to delete a widget (id : ${params.id}; dashboard : ${params.name}; status: ${status})`;
      if (!silent && !unreported.includes(status))
        events.emit('$server:error', { status, rayid, data, sentrymsg, nooverlay: true });
      return { error: true };
    }
  }

  private async _Save(sett: Partial<WidgetSettings>, same_values: boolean): Promise<void> {
    const changed: WidgetSettings = { ...this.widgetSettings(), name: this.widgetName(), ...sett };
    if (changed.previousTimeFrameOption === null) delete changed.previousTimeFrameOption;
    const answer = accepted(
      await API.fetchV3({
        method: 'POST',
        action: 'widgets/dashboardsettings/widget-data',
        data: {
          dashboardName: this.dashboardName,
          widgetId: this.widgetId,
          widget: { ...changed, id: this.widgetId, type: this.widgetType },
        },
        id: this._settIdCall,
        events: false,
      }),
    );
    this.widgetSettings.set(changed);
    if (sett.name) this.widgetName.set(sett.name);
    ClearDashboards(this.dashboardName);
    if ('timeFrameOption' in sett) this.updates.next({ type: 'time' });
    if ('goalAmount' in sett) this.updates.next({ type: 'goal' });
    if (!same_values) this.updates.next({ type: 'data', value: answer });
  }
}
