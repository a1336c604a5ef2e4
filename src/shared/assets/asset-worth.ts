import { Component, input } from '@angular/core';
import { pageParts } from '../forms/page-parts';
import type { AssetForm } from './asset-form';

/** The fields that every asset has: a name, and what it is worth today. */
@Component({
  selector: 'asset-worth',
  imports: [pageParts],
  template: `
    <qf-text-field [label]="label()" [placeholder]="example()" [formField]="form().input.fields.name" />
    <qf-number-field placeholder="$0" [formField]="form().input.fields.value">Current value</qf-number-field>
  `,
  styleUrl: 'details.scss',
})
export class AssetWorth {
  readonly form = input.required<AssetForm>();
  /** The label of the name field. */
  readonly label = input('Name');
  readonly example = input('');
}
