import { Component, computed, input } from '@angular/core';
import { DropDown } from '../forms/dropdown/dropdown';
import { NumberField } from '../forms/number/number-field';
import { QpField } from '../forms/qp/qp-field';
import type { AssetForm } from './asset-form';

/** A car, a boat or whatever else takes somebody places. One loan pays for it. */
@Component({
  selector: 'vehicle-details',
  imports: [DropDown, NumberField, QpField],
  template: `
    @let error = form().error();
    <qp-field
      name="name"
      label="Nickname"
      placeholder="Family car"
      [value]="form().input().name"
      [invalid]="!!error.name"
      [invalid_msg]="error.name ?? ''"
      (onInput)="form().SetInput($event, 'name')"
    />
    <qf-number-field
      placeholder="$0"
      [value]="form().input().value"
      [max]="999_999_999"
      [problem]="error.value"
      (valueChange)="form().SetInput($event, 'value')"
      >Current value</qf-number-field
    >
    @if (form().loanList.length) {
      <div>
        <div id="vehicle-loan" class="qf-label">Loan on it</div>
        <ng-dropdown
          usemap
          labelledby="vehicle-loan"
          [items]="loanListOptions()"
          [itemsMap]="loan_ids()"
          [value]="form().input().loans[0] ?? ''"
          (valueChange)="form().SetInput($event ? [$event] : [], 'loans')"
        />
      </div>
    }
  `,
  styleUrl: 'details.scss',
})
export class TrdVehicleDetails {
  readonly form = input.required<AssetForm>();

  protected readonly loanListOptions = computed(() => ['No loan', ...this.form().loanList.map(({ name }) => name)]);
  protected readonly loan_ids = computed(() => ['', ...this.form().loanList.map(({ id }) => id)]);
}
