import { Injectable, signal } from '@angular/core';
import type { DashboardRecord } from '../../../../../contract/dashboard.ts';

type Options = NonNullable<DashboardRecord['globalOptions']>;

/** One for each grid page: what the menus of its cards offer. */
@Injectable()
export class WidgetOptionsService {
  private readonly _options = signal<Options>({});

  /** Counts the times when all cards were asked to load their data anew. */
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
