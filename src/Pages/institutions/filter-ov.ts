import { Component, computed, signal, type WritableSignal } from '@angular/core';
import clear from '@phosphor-icons/core/regular/x.svg';
import type { Eligibility, FilterEntry } from '../../../contract/institutions.ts';
import { LocalStorage } from '../../shared/core/stored';
import { Icon } from '../../shared/display/icon';
import { Checkbox } from '../../shared/forms/toggles/checkbox';
import { Radio } from '../../shared/forms/toggles/radio';
import { ngModalDialog } from '../../shared/overlay/modal-dialog';
import { OverlayContent } from '../../shared/overlay/overlay-content';
import { EligibleOv } from '../../shared/listing/eligible-ov';
import { dropdownItems, type Filters, paramOf, toggled } from './filters';
import type { FilterLook } from './institution-page';

export interface FilterSheet {
  type: string;
  look: FilterLook;
  specialities: FilterEntry[];
  providers: FilterEntry[];
  defaults: Filters;
  /** What is chosen, also when the sheet is just closed. */
  filters: WritableSignal<Filters>;
}

type ListKey = 'sp' | 'it';

/** The entry for credit unions, and the one that stands in for it while only those show that the member may join. */
const unions = 'cu';
const own_unions = 'ecu';

/** Everything that a directory can be narrowed to, but for the place. The list follows when the sheet is closed. */
@Component({
  selector: 'filter-ov',
  imports: [Checkbox, Icon, ngModalDialog, Radio],
  templateUrl: 'filter-ov.html',
  styleUrl: 'filter-ov.scss',
})
export class FilterOv extends OverlayContent<FilterSheet, true> {
  protected readonly clear = clear;
  protected readonly dropdownItems = dropdownItems;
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

  protected setSort(srt: Filters['srt']): void {
    this._Set({ srt });
  }

  protected searchByName(name: string): void {
    this._Set({ name: name.trim() });
  }

  protected ToggleTypes(key: ListKey): void {
    this.all_shown.update((keys) => (keys.includes(key) ? keys.filter((one) => one !== key) : [...keys, key]));
  }

  protected resetFilter(): void {
    this.all_shown.set([]);
    this._Set(this.data().defaults);
  }

  /** Who they are decides which credit unions take them. */
  protected async EditEligible(host: ngModalDialog): Promise<void> {
    const facts = await host.Ask<Partial<Eligibility>, Eligibility>(
      EligibleOv,
      LocalStorage.get('ng-src-banks-eligible') ?? {},
    );
    if (!facts) return;
    LocalStorage.set('ng-src-banks-eligible', facts);
    this._Set({ sp: [own_unions] });
  }

  protected CloseEligible(): void {
    this._Set({ sp: [unions] });
  }

  private _Set(changes: Partial<Filters>): void {
    this.data().filters.update((filters) => ({ ...filters, ...changes, page: 1 }));
  }
}
