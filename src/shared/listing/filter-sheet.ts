import { Component, computed, linkedSignal, signal } from '@angular/core';
import { type Pair, Slider } from '../forms/number/slider';
import { pageParts } from '../forms/page-parts';
import { Radio } from '../forms/toggles/radio';
import { LocalStorage } from '../core/stored';
import { getLocation } from '../data/location-search';
import { ngAutoCompleteInput, takenText, type TypedTerm } from '../forms/autocomplete/ng-auto-complete-input';
import { type Suggestion } from '../forms/autocomplete/suggestion';
import { TouchGestures } from '../directives/touch-gestures';
import { dialogHost } from '../overlay/modal-dialog';
import { OverlayContent } from '../overlay/overlay-content';
import { uniqid } from '../util/uniqid';
import {
  type Choice,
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

/**
 * Changes a copy of the filters, which apply when the member confirms them.
 */
@Component({
  selector: 'filter-sheet',
  imports: [ngAutoCompleteInput, pageParts, Radio, Slider, TouchGestures],
  templateUrl: 'filter-sheet.html',
  styleUrl: 'filter-sheet.scss',
  host: { '(pointerdown)': '_tapping.set(true)', '(keydown)': '_tapping.set(false)' },
})
export class FilterSheet extends OverlayContent<FilterSheetData, FilterValues> {
  protected readonly values = linkedSignal(() => this.data().values);
  protected readonly expanded = signal(false);
  protected readonly group = uniqid('filter-');

  /**
   * False while the member uses the keyboard. They move through choices that they don't want, so the sheet must stay
   * open.
   */
  protected readonly _tapping = signal(false);
  protected readonly is_single = computed(() => this.data().filters.length === 1);
  /** A single filter with a few choices needs no reset button, because choosing again is just as fast. */
  protected readonly can_reset = computed(() => !this.is_single() || this.data().filters[0]?.kind !== 'one');
  private readonly _applying = computed(() => this.data().filters.filter(({ when }) => when?.(this.values()) ?? true));
  protected readonly shown = computed(() => this._applying().filter(({ extra }) => !extra || this.expanded()));
  protected readonly has_extra = computed(() => this._applying().some(({ extra }) => extra));
  /** How many of the hidden filters were changed. */
  protected readonly mfcount = computed(
    () => this._applying().filter(({ extra, id, value }) => extra && this.values()[id] !== value).length,
  );
  protected readonly changed = computed(() => this.data().filters.some(({ id, value }) => this.values()[id] !== value));

  protected readonly pairOf = pairOf;
  protected readonly getLocation = getLocation;
  private readonly _dialog = dialogHost();

  protected isTicked({ id }: Filter, choice: string): boolean {
    return partsOf(this.values()[id] ?? '').includes(choice);
  }

  protected Set({ id, also }: Filter, value: string): void {
    this.values.update((values) => ({ ...values, ...also, [id]: value }));
  }

  /** With a single filter, a tapped choice applies at once. */
  protected Choose(filter: Filter, value: string): void {
    this.Set(filter, value);
    if (this.is_single() && this._tapping()) this.Apply();
  }

  protected Tick(filter: ChoiceFilter, { value, eligible }: Choice, on: boolean): void {
    this.Set(filter, ticked(filter, this.values()[filter.id] ?? '', value, on));
    if (on && eligible && !LocalStorage.get('ng-src-banks-eligible')) void this.EditEligible();
  }

  /** The chosen suggestion, or the typed text when the member leaves the field. */
  protected SetPlace(filter: Filter, place: Suggestion | TypedTerm): void {
    this.Set(filter, takenText(place));
  }

  protected SetRange(filter: Filter, pair: Pair): void {
    this.Set(filter, pair.join(','));
  }

  protected async EditEligible(): Promise<void> {
    const { EligibleOv } = await import('./eligible-ov');
    if (await this._dialog.Ask(EligibleOv, {})) LocalStorage.set('ng-src-banks-eligible', true);
  }

  protected Reset(): void {
    this.values.set(Object.fromEntries(this.data().filters.map(({ id, value }) => [id, value])));
  }

  protected Apply(): void {
    this.closeDialog?.(settled(this.data().filters, this.values()));
  }
}
