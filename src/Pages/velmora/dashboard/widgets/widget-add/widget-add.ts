import { Component, computed, input, output, signal } from '@angular/core';
import added from '@phosphor-icons/core/fill/check-circle-fill.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import type { WidgetInsight, WidgetType } from '../../../../../../contract/dashboard.ts';
import { API, HttpFailure } from '../../../../../shared/api/api';
import { accepted } from '../../../../../shared/data/data-module';
import { Icon } from '../../../../../shared/display/icon';
import { getSignOn } from '../../../../../shared/session/user-session';
import { toggleItem } from '../../../../../shared/util/objects';
import { ClearDashboards } from '../dashboards-data';
import { type CatalogueEntry, catalogue } from './catalogue';

export interface WidgetAddData {
  /** The name of the dashboard. It is read after `beforeAdd`, which can change it. */
  dashboard: () => string;
  widgets: readonly WidgetInsight[];
  /** Only selects cards, for a dashboard that doesn't exist yet. */
  select_only?: boolean;
}

export type Added = { widget: WidgetInsight; available: Record<string, string> } | { error: string };

/** The cards that can be added to a dashboard, grouped by subject. */
@Component({
  selector: 'widget-add',
  imports: [Icon],
  template: `
    @for (group of groups(); track group.heading) {
      <section>
        <h3>{{ group.heading }}</h3>
        <div class="tiles">
          @for (entry of group.entries; track entry.type) {
            <button
              type="button"
              [class.loadactive]="adding() === entry.type"
              [attr.aria-busy]="adding() === entry.type"
              [attr.aria-pressed]="data().select_only ? selected().includes(entry.type) : null"
              (click)="AddWidget(entry)"
            >
              {{ entry.name }}
              <qf-icon [src]="selected().includes(entry.type) ? added : plus" />
            </button>
          }
        </div>
      </section>
    }
  `,
  styleUrl: 'widget-add.scss',
})
export class WidgetAdd {
  readonly data = input.required<WidgetAddData>();
  /** Emits before a card is added. If the parent has to do something first, it passes a promise to `waitFor`. */
  readonly beforeAdd = output<{ waitFor: (done: Promise<unknown>) => void }>();
  readonly afterAdd = output<Added>();
  readonly onSelect = output<{ type: WidgetType }[]>();

  protected readonly added = added;
  protected readonly plus = plus;
  protected readonly adding = signal<WidgetType | null>(null);
  protected readonly selected = signal<WidgetType[]>([]);
  protected readonly groups = computed(() =>
    catalogue(this.data().dashboard(), this.data().widgets, getSignOn()?.has_transactions ?? false),
  );

  protected async AddWidget({ type }: CatalogueEntry): Promise<void> {
    if (this.data().select_only) return this._Select(type);
    if (this.adding()) return;
    this.adding.set(type);
    const waiting: Promise<unknown>[] = [];
    this.beforeAdd.emit({ waitFor: (done) => waiting.push(done) });
    await Promise.allSettled(waiting);
    try {
      const dashboardName = this.data().dashboard();
      const answer = await API.fetchV3({
        method: 'POST',
        action: 'widgets/dashboardsettings/widget',
        data: { dashboardName, type, requestId: crypto.randomUUID() },
        retry: 1,
        events: false,
      });
      ClearDashboards(dashboardName);
      this.afterAdd.emit(accepted(answer));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.afterAdd.emit({ error: failure.message });
    } finally {
      this.adding.set(null);
    }
  }

  private _Select(type: WidgetType): void {
    this.selected.update((types) => toggleItem(types, type));
    this.onSelect.emit(this.selected().map((selected) => ({ type: selected })));
  }
}
