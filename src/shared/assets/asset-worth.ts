import { Component, input } from '@angular/core';
import { NumberField } from '../forms/number/number-field';
import { QpField } from '../forms/qp/qp-field';
import type { AssetForm } from './asset-form';

/** The fields that every asset has: a name, and what it is worth today. */
@Component({
  selector: 'asset-worth',
  imports: [NumberField, QpField],
  template: `
    @let error = form().error();
    <qp-field
      name="name"
      [label]="label()"
      [placeholder]="example()"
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
  `,
  styleUrl: 'details.scss',
})
export class AssetWorth {
  readonly form = input.required<AssetForm>();
  /** The label of the name field. */
  readonly label = input('Name');
  readonly example = input('');
}
