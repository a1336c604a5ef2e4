import { Component, input, output } from '@angular/core';
import { AutoComplete } from '../forms/autocomplete/auto-complete-directive';
import type { Suggestion } from '../forms/autocomplete/suggestion';
import { FieldMessage } from '../forms/field-message';
import { uniqid } from '../util/uniqid';
import { searchSecurities, type SecuritySuggestion } from './symbol-search';

export type ChosenSecurity = Pick<SecuritySuggestion, 'ticker' | 'name'>;

/** Finds a stock or fund by its symbol or name. Unknown symbols can be typed; the service changes them to capitals. */
@Component({
  selector: 'symbol-field',
  imports: [AutoComplete, FieldMessage],
  template: `
    <label class="qf-label" [for]="id">Symbol</label>
    <div class="qf-field" [class.bad]="problem()">
      <input
        #field
        type="text"
        autocapitalize="characters"
        placeholder="Symbol or name"
        [id]="id"
        [value]="value()"
        [disabled]="disabled()"
        [ngAcSrc]="search"
        [attr.aria-invalid]="problem() ? true : null"
        (ngAcSelect)="Choose($event, field)"
        (input)="valueChange.emit({ ticker: field.value, name: '' })"
      />
    </div>
    @if (problem(); as text) {
      <field-message [text]="text" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class SymbolField {
  readonly value = input.required<string>();
  readonly disabled = input(false);
  readonly problem = input<string | undefined>('');
  readonly valueChange = output<ChosenSecurity>();

  protected readonly id = uniqid('symbol-');
  protected readonly search = searchSecurities;

  protected Choose(suggestion: Suggestion, field: HTMLInputElement): void {
    const { ticker, name } = suggestion as SecuritySuggestion;
    // The list has inserted the whole suggestion, but the field should contain only the symbol.
    field.value = ticker;
    this.valueChange.emit({ ticker, name });
  }
}
