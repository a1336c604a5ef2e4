/*
 * Turns the state of the form into the texts around a home's fields: its estimate, its place and a
 * note on the value. Everything is computed from the form's signals, so the texts change as the
 * member types or a valuation arrives.
 */
import { Component, computed, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { Switch } from '../forms/toggles/switch';
import { cents, formatTotal } from '../util/money';
import { AddAssetLoan } from './add-asset-loan';
import { type AssetForm, isComplete } from './asset-form';

/** A home: where it is, what it is worth, and which loans it secures. */
@Component({
  selector: 'property-details',
  imports: [AddAssetLoan, pageParts, Switch],
  templateUrl: 'property-details.html',
  styleUrl: 'details.scss',
})
export class TrdPropertyDetails {
  readonly form = input.required<AssetForm>();

  /**
   * The 0 only stands in for a missing estimate; `value_note` checks for null before it uses this
   * text.
   */
  protected readonly estimate = computed(() => formatTotal(cents(this.form().estimate() ?? 0)));
  /**
   * The valuation's place goes before the form's. Missing parts are dropped, so a state alone
   * gives "NY" without a comma.
   */
  protected readonly place = computed(() => {
    const { city, state } = this.form().zillow() ?? this.form().input();
    return [city, state].filter(Boolean).join(', ');
  });
  protected readonly value_note = computed(() => {
    const { input, estimate, zillow, fetching_zillow } = this.form();
    if (fetching_zillow()) return 'Asking Zillow what your home is worth…';
    if (estimate() !== null)
      return input().value === null
        ? `Zillow’s estimate of ${this.estimate()} is used, and is kept up to date.`
        : `Zillow estimates ${this.estimate()}. Clear the field to use it.`;
    // Reached when a valuation came back without a value. After a failed request `zillow` is still
    // null, and there is no note.
    if (isComplete(input()) && zillow())
      return 'Unfortunately, we could not get an updated value for this address from Zillow.';
    return '';
  });
}
