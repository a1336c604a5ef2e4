/*
 * Offers the definition's options while the member types, and passes on only text that names one
 * of them. `OnSelect` takes both a picked suggestion and typed text, and compares them with the
 * options regardless of case. A match goes to the page through `InputSet`. Other text only brings
 * up a message, which disappears with the next input, and the stored value stays as it was.
 */
import { Component, computed, signal } from '@angular/core';
import {
  containing,
  ngAutoCompleteInput,
  takenText,
  type TypedTerm,
} from '../../../shared/forms/autocomplete/ng-auto-complete-input';
import type { Suggestion } from '../../../shared/forms/autocomplete/suggestion';
import { pageParts } from '../../../shared/forms/page-parts';
import { getStateName } from '../../../shared/util/texts';
import { uniqid } from '../../../shared/util/uniqid';
import { ngCalcField } from './calc-field';

/** Picks one of many names by typing a part of it. */
@Component({
  selector: 'calc-ac',
  imports: [ngAutoCompleteInput, pageParts],
  template: `
    <label class="qf-label" [for]="id">{{ definition().label }}</label>
    <ng-autocomplete-input
      minchars="1"
      selectorenter
      [input-id]="id"
      [placeholder]="definition().placeholder ?? ''"
      [source]="AcSource()"
      [value]="value()"
      [invalid]="problem() !== ''"
      (onInput)="problem.set('')"
      (onSelect)="OnSelect($event)"
    />
    @if (problem(); as text) {
      <field-message role="alert" [text]="text" />
    }
  `,
  styles: `
    :host {
      position: relative;
      display: block;
    }
  `,
})
export class ngCalcAc extends ngCalcField<'suggest'> {
  protected readonly id = uniqid('name-');
  protected readonly problem = signal('');
  protected readonly value = computed(() => String(this.fields()[this.definition().name] ?? ''));
  protected readonly AcSource = computed(() => containing(this.definition().options));

  protected OnSelect(choice: Suggestion | TypedTerm): void {
    const typed = takenText(choice).trim();
    // "TX" stands for "Texas".
    const term = (getStateName(typed) || typed).toLowerCase();
    // Finds the option in its own spelling, so "texas" is stored as "Texas". Only a whole name
    // matches, not a part of it.
    const option = this.definition().options.find((name) => name.toLowerCase() === term);
    this.problem.set(option ? '' : 'No matches found');
    // Choosing the current value again emits nothing, which spares a calculation with the same
    // inputs.
    if (option && option !== this.value()) this.InputSet(this.definition().name, option, true);
  }
}
