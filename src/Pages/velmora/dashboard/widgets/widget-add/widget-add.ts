/*
 * Offers the cards from the catalogue as buttons, in one of two modes that data().options decides.
 * With options, a press sends a request through _adding, and afterAdd reports the new card or a
 * failure. Without them, a press only toggles the card in the selection, which onSelect emits.
 */
import { Component, computed, input, output, signal } from '@angular/core';
import added from '@phosphor-icons/core/fill/check-circle-fill.svg';
import plus from '@phosphor-icons/core/regular/plus.svg';
import { type WidgetInsight, widgetKinds, type WidgetType } from '../../../../../../contract/dashboard.ts';
import { API } from '../../../../../shared/api/api';
import { change, type Once } from '../../../../../shared/change/change';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { toggleItem } from '../../../../../shared/util/objects';
import type { WidgetOptionsService } from '../widget-options-service';
import { type CatalogueEntry, catalogue } from './catalogue';

export interface WidgetAddData {
  /**
   * The page whose dashboard receives the cards. Without it, they are only selected, for a dashboard that doesn't exist
   * yet.
   */
  options?: WidgetOptionsService;
}

/** With `error`, nothing was added, and the member has been told why. */
export type Added = { widget: WidgetInsight } | { error: true };

/** The cards that can be added to a dashboard, grouped by subject. */
@Component({
  selector: 'widget-add',
  imports: [pageParts],
  template: `
    @for (group of groups(); track group.heading) {
      <section>
        <h3>{{ group.heading }}</h3>
        <div class="tiles">
          @for (entry of group.entries; track entry.type) {
            <button
              type="button"
              [busy]="adding() === entry.type"
              [attr.aria-pressed]="data().options ? null : selected().includes(entry.type)"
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
  readonly beforeAdd = output<{ once: Once; waitFor: (done: Promise<unknown>) => void }>();
  readonly afterAdd = output<Added>();
  /**
   * Carries the whole selection after each press, not just the card that changed.
   */
  readonly onSelect = output<{ type: WidgetType }[]>();

  protected readonly added = added;
  protected readonly plus = plus;
  /**
   * The card whose request is running, or null. It marks that button as busy and holds off further
   * presses.
   */
  protected readonly adding = signal<WidgetType | null>(null);
  protected readonly selected = signal<WidgetType[]>([]);
  protected readonly groups = computed(() => {
    // Without options nothing counts as placed, so no card is left out for being there already.
    const record = this.data().options?.dashboard();
    return catalogue(record?.dashboardName ?? '', record?.widgets ?? []);
  });
  private readonly _adding = change({
    send: async ({ type, options }: { type: WidgetType; options: WidgetOptionsService }, once) => {
      const waiting: Promise<unknown>[] = [];
      // Listeners of an output run during emit, so their promises are in the array before the next
      // line reads it. One that is passed later isn't awaited.
      this.beforeAdd.emit({ once, waitFor: (done) => waiting.push(done) });
      // allSettled doesn't reject, so the card is still added if the parent's work fails.
      await Promise.allSettled(waiting);
      // Save supplies the name of the dashboard. The request carries the same "once" that the
      // parent received.
      return options.Save((dashboardName) =>
        API.fetchV3({
          method: 'POST',
          action: 'widgets/dashboardsettings/widget',
          data: { dashboardName, type },
          ...once,
        }),
      );
    },
    says: ({ type }) => [`“${widgetKinds[type].name}”`, 'was added'],
  });

  protected async AddWidget({ type }: CatalogueEntry): Promise<void> {
    const { options } = this.data();
    if (!options) return this._Select(type);
    // Ignores a press on any card, not just the same one, until the answer is there.
    if (this.adding()) return;
    this.adding.set(type);
    const answer = await this._adding.run({ type, options });
    this.adding.set(null);
    // If run gives no answer, the listener still hears of it, as an error.
    this.afterAdd.emit(answer ?? { error: true });
  }

  private _Select(type: WidgetType): void {
    this.selected.update((types) => toggleItem(types, type));
    // The signal already holds the change here, so the emitted list includes or lacks the pressed
    // card.
    this.onSelect.emit(this.selected().map((selected) => ({ type: selected })));
  }
}
