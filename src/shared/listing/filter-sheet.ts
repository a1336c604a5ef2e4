import { Component, computed, linkedSignal, signal } from '@angular/core';
import { NumberField } from '../forms/number/number-field';
import { type Pair, Slider } from '../forms/number/slider';
import { Checkbox } from '../forms/toggles/checkbox';
import { Radio } from '../forms/toggles/radio';
import { getLocation } from '../data/location-search';
import { ngAutoCompleteInput, type TypedTerm } from '../forms/autocomplete/ng-auto-complete-input';
import { type Suggestion, valueOf } from '../forms/autocomplete/suggestion';
import { OverlayContent } from '../overlay/overlay-content';
import { uniqid } from '../util/uniqid';
import {
  amountIn,
  type ChoiceFilter,
  type Filter,
  type FilterValues,
  pairOf,
  partsOf,
  settled,
  ticked,
} from './filters';

export interface FilterSheetData {
  title: string;
  filters: readonly Filter[];
  values: FilterValues;
}

/** Filters are changed here on a copy: nothing holds until the member says so. A list of one choice is done with a tap. */
@Component({
  selector: 'filter-sheet',
  imports: [Checkbox, ngAutoCompleteInput, NumberField, Radio, Slider],
  templateUrl: 'filter-sheet.html',
  styleUrl: 'filter-sheet.scss',
})
export class FilterSheet extends OverlayContent<FilterSheetData, FilterValues> {
  protected readonly values = linkedSignal(() => this.data().values);
  protected readonly expanded = signal(false);
  protected readonly group = uniqid('filter-');

  protected readonly is_single = computed(() => this.data().filters.length === 1);
  private readonly _applying = computed(() => this.data().filters.filter(({ when }) => when?.(this.values()) ?? true));
  protected readonly shown = computed(() => this._applying().filter(({ extra }) => !extra || this.expanded()));
  protected readonly has_extra = computed(() => this._applying().some(({ extra }) => extra));
  /** Those that hold among the filters that aren't shown at first. */
  protected readonly mfcount = computed(
    () => this._applying().filter(({ extra, id, value }) => extra && this.values()[id] !== value).length,
  );
  protected readonly changed = computed(() => this.data().filters.some(({ id, value }) => this.values()[id] !== value));

  protected readonly pairOf = pairOf;
  protected readonly getLocation = getLocation;

  protected isTicked({ id }: Filter, choice: string): boolean {
    return partsOf(this.values()[id] ?? '').includes(choice);
  }

  protected Set({ id }: Filter, value: string): void {
    this.values.update((values) => ({ ...values, [id]: value }));
    if (this.is_single()) this.Apply();
  }

  protected Tick(filter: ChoiceFilter, choice: string, on: boolean): void {
    this.Set(filter, ticked(filter, this.values()[filter.id] ?? '', choice, on));
  }

  protected SetAmount(filter: Filter & { kind: 'amount' }, value: number | null): void {
    this.Set(filter, String(amountIn(value, filter)));
  }

  /** A suggestion, or what was typed when the field is left. */
  protected SetPlace(filter: Filter, place: Suggestion | TypedTerm): void {
    this.Set(filter, typeof place === 'object' && 'term' in place ? place.term : valueOf(place));
  }

  protected SetRange(filter: Filter, pair: Pair): void {
    this.Set(filter, pair.join(','));
  }

  protected Reset(): void {
    this.values.set(Object.fromEntries(this.data().filters.map(({ id, value }) => [id, value])));
  }

  protected Apply(): void {
    this.closeDialog?.(settled(this.data().filters, this.values()));
  }
}
