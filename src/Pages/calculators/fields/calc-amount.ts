import { Component, computed, input, output } from '@angular/core';
import type { CalculatorAmount, CalculatorValue } from '../../../../contract/calculators.ts';
import { pageParts } from '../../../shared/forms/page-parts';
import { problemOf } from '../input-rows';

/** A number field. All of a calculator's number fields look alike and check the same limits. */
@Component({
  selector: 'calc-amount',
  imports: [pageParts],
  template: `
    <qf-number-field
      [value]="number()"
      [look]="amount().style ?? 'dollarPos'"
      [options]="options()"
      [problem]="problem()"
      (valueChange)="valueChange.emit($event)"
      >{{ amount().label }}</qf-number-field
    >
  `,
})
export class CalcAmount {
  readonly amount = input.required<CalculatorAmount>();
  readonly value = input.required<CalculatorValue | undefined>();
  readonly valueChange = output<number | null>();

  protected readonly number = computed(() => {
    const value = this.value();
    return typeof value === 'number' ? value : null;
  });
  protected readonly options = computed(() => ({
    // Where only whole numbers are allowed, "2.5" gets a message. Without the point it would become 25.
    decimalPlaces: this.amount().noOfDecimals || 2,
    selectOnFocus: true,
    correctOnBlur: false,
  }));
  protected readonly problem = computed(() => problemOf(this.amount(), this.value()));
}
