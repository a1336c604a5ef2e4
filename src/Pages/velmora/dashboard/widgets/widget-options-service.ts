import { computed, Injectable, signal, untracked } from '@angular/core';
import type { DashboardRecord } from '../../../../../contract/dashboard.ts';

type Options = NonNullable<DashboardRecord['globalOptions']>;
type Saved = DashboardRecord | { dashboard: DashboardRecord };

/**
 * What all cards of a page share: their dashboard and the options in their menus. Each page with a grid has its own
 * instance.
 */
@Injectable()
export class WidgetOptionsService {
  private readonly _options = signal<Options>({});
  private _saving: Promise<unknown> = Promise.resolve();

  /** The dashboard as the service last sent it. */
  readonly dashboard = signal<DashboardRecord | null>(null);
  readonly name = computed(() => this.dashboard()?.dashboardName ?? '');

  /** Increases whenever all cards have to load their data again. */
  readonly refreshed = signal(0);

  Refresh(): void {
    this.refreshed.update((times) => times + 1);
  }

  /**
   * Sends a change of the dashboard or of one of its cards. Changes are sent one at a time. The page then shows the
   * dashboard that the service answers with.
   */
  Save<T extends Saved>(send: (dashboardName: string) => Promise<T>, dashboardName = untracked(this.name)): Promise<T> {
    const saving = this._saving.then(async () => {
      const answer = await send(dashboardName);
      const saved: Saved = answer;
      const record = 'dashboard' in saved ? saved.dashboard : saved;
      // The member may have opened another dashboard meanwhile.
      if ([dashboardName, record.dashboardName].includes(this.name())) this.dashboard.set(record);
      return answer;
    });
    this._saving = saving.catch(() => undefined);
    return saving;
  }

  SetGlobalOptions(options: Options = {}): void {
    this._options.set(options);
  }

  GetWidgetOptions(widgetId: string): { available?: Record<string, string> } {
    return this._options()[widgetId] ?? {};
  }
}
