import { Directive, input, output } from '@angular/core';
import type { CalculatorInput, CalculatorValue, CalculatorValues } from '../../../../contract/calculators.ts';

export interface CalculatorChange {
  name: string;
  value: CalculatorValue;
  /** True for a choice, which is final. False while typing or dragging, which may go on. */
  at_once: boolean;
}

export type InputOf<Kind extends CalculatorInput['kind']> = Extract<CalculatorInput, { kind: Kind }>;

/** The base of a calculator's fields: it knows the field's definition and all current values, and emits each change. */
@Directive()
export abstract class ngCalcField<Kind extends CalculatorInput['kind']> {
  readonly definition = input.required<InputOf<Kind>>();
  readonly fields = input.required<CalculatorValues>();
  readonly changed = output<CalculatorChange>();

  protected InputSet(name: string, value: CalculatorValue, at_once = false): void {
    this.changed.emit({ name, value, at_once });
  }
}
