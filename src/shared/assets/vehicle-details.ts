/*
 * Lets the member tie one of the loans in the given AssetForm to a vehicle. Nothing is stored
 * here: names and ids are derived from form().loanList(), and a choice goes back through
 * form().SetInput. As long as there are no loans, the dropdown is left out.
 */
import { Component, computed, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import { AddAssetLoan } from './add-asset-loan';
import type { AssetForm } from './asset-form';
import { AssetWorth } from './asset-worth';

/** A car, a boat or another vehicle. It can have one loan. */
@Component({
  selector: 'vehicle-details',
  imports: [AddAssetLoan, AssetWorth, pageParts],
  template: `
    <asset-worth label="Nickname" example="Family car" [form]="form()" />
    <div>
      <div id="vehicle-loan" class="qf-label">Loan on this vehicle</div>
      @if (form().loanList().length) {
        <ng-dropdown
          usemap
          labelledby="vehicle-loan"
          [items]="loanListOptions()"
          [itemsMap]="loan_ids()"
          [value]="form().input().loans[0] ?? ''"
          (valueChange)="form().SetInput($event ? [$event] : [], 'loans')"
        />
      }
      <add-asset-loan [form]="form()" />
    </div>
  `,
  styleUrl: 'details.scss',
})
export class TrdVehicleDetails {
  readonly form = input.required<AssetForm>();

  /**
   * Must run through the loans in the same order as loan_ids, with 'No loan' in front to match the
   * empty id there.
   */
  protected readonly loanListOptions = computed(() => [
    'No loan',
    ...this.form()
      .loanList()
      .map(({ name }) => name),
  ]);
  /**
   * The empty id is falsy, so choosing it sets loans to an empty list; a real id becomes a list of
   * one.
   */
  protected readonly loan_ids = computed(() => [
    '',
    ...this.form()
      .loanList()
      .map(({ id }) => id),
  ]);
}
