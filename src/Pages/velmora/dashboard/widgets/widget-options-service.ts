import { Injectable, signal } from '@angular/core';
import type { DashboardRecord } from '../../../../../contract/dashboard.ts';

type Options = NonNullable<DashboardRecord['globalOptions']>;

/** The options in the menus of all cards. Each page with a grid has its own instance. */
@Injectable()
export class WidgetOptionsService {
  private readonly _options = signal<Options>({});

  /** Increases whenever all cards have to load their data again. */
  readonly refreshed = signal(0);

  Refresh(): void {
    this.refreshed.update((times) => times + 1);
  }

  SetGlobalOptions(options: Options = {}): void {
    this._options.set(options);
  }

  AddOptions(widgetId: string, available: Record<string, string>): void {
    this._options.update((options) => ({ ...options, [widgetId]: { available } }));
  }

  GetWidgetOptions(widgetId: string): { available?: Record<string, string> } {
    return this._options()[widgetId] ?? {};
  }
}
