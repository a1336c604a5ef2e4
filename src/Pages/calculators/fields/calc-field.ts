import { Directive, input, output } from '@angular/core';
import type { CalculatorInput, CalculatorValue, CalculatorValues } from '../../../../contract/calculators.ts';

export interface CalculatorChange {
  name: string;
  value: CalculatorValue;
  /** What is chosen counts at once; what is typed or dragged may go on. */
  at_once: boolean;
}

export type InputOf<Kind extends CalculatorInput['kind']> = Extract<CalculatorInput, { kind: Kind }>;

/** The base of a calculator's fields: it knows its definition and all values, and tells each change. */
@Directive()
export abstract class ngCalcField<Kind extends CalculatorInput['kind']> {
  readonly definition = input.required<InputOf<Kind>>();
  readonly fields = input.required<CalculatorValues>();
  readonly changed = output<CalculatorChange>();

  protected InputSet(name: string, value: CalculatorValue, at_once = false): void {
    this.changed.emit({ name, value, at_once });
  }
}
