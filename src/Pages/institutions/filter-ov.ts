import { Component, computed, signal, type WritableSignal } from '@angular/core';
import clear from '@phosphor-icons/core/regular/x.svg';
import type { FilterEntry } from '../../../contract/institutions.ts';
import { LocalStorage } from '../../shared/core/stored';
import { pageParts } from '../../shared/forms/page-parts';
import { dialogHost } from '../../shared/overlay/modal-dialog';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { EligibleOv } from '../../shared/listing/eligible-ov';
import { toggleItem } from '../../shared/util/objects';
import { type Filters, paramOf, toggled } from './filters';
import type { FilterLook } from './institution-page';

export interface DirectoryFilters {
  type: string;
  look: FilterLook;
  specialities: FilterEntry[];
  providers: FilterEntry[];
  defaults: Filters;
  /** The current choices. They apply even if the sheet is closed without a button. */
  filters: WritableSignal<Filters>;
}

type ListKey = 'sp' | 'it';

/** The entry for all credit unions, and the one that replaces it if only those are listed that the member can join. */
const unions = 'cu';
const own_unions = 'ecu';

/** All filters of a directory except the place. The list is updated when the sheet is closed. */
@Component({
  selector: 'filter-ov',
  imports: [pageParts],
  templateUrl: 'filter-ov.html',
  styleUrl: 'filter-ov.scss',
})
export class FilterOv extends OverlayContent<DirectoryFilters, true> {
  protected readonly clear = clear;
  protected readonly filters = computed(() => this.data().filters());
  protected readonly all_shown = signal<readonly ListKey[]>([]);

  protected readonly showEligible = computed(() => this.filters().sp.includes(own_unions));
  protected readonly groups = computed(() => {
    const { look, specialities, providers } = this.data();
    return (
      [
        ['it', providers],
        ['sp', specialities.filter((entry) => paramOf(entry) !== (this.showEligible() ? unions : own_unions))],
      ] as const
    )
      .map(([key, entries]) => ({ key, title: look[key], entries, first: look.first[key] ?? entries.length }))
      .filter(({ title }) => title);
  });

  protected readonly paramOf = paramOf;
  private readonly _dialog = dialogHost();

  protected changeTag(key: ListKey, entry: FilterEntry): void {
    const { specialities, providers } = this.data();
    const entries = key === 'sp' ? specialities : providers;
    this._Set({ [key]: toggled(entries, this.filters()[key], paramOf(entry)) });
  }

  protected selectAll(on: boolean): void {
    this._Set({ it: on ? this.data().providers.map(paramOf) : [] });
  }

  protected onlineBanking(on: boolean): void {
    this._Set({ onl: on ? 'y' : 'n' });
  }

  protected searchByName(name: string): void {
    this._Set({ name: name.trim() });
  }

  protected ToggleTypes(key: ListKey): void {
    this.all_shown.update((keys) => toggleItem(keys, key));
  }

  protected resetFilter(): void {
    this.all_shown.set([]);
    this._Set(this.data().defaults);
  }

  /** Asks where the member lives and works: these facts decide which credit unions they can join. */
  protected async EditEligible(): Promise<void> {
    if (!(await this._dialog.Ask(EligibleOv, {}))) return;
    LocalStorage.set('ng-src-banks-eligible', true);
    this._Set({ sp: [own_unions] });
  }

  protected CloseEligible(): void {
    this._Set({ sp: [unions] });
  }

  private _Set(changes: Partial<Filters>): void {
    this.data().filters.update((filters) => ({ ...filters, ...changes, page: 1 }));
  }
}
