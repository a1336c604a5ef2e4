import { Component, input, output } from '@angular/core';
import { AutoComplete } from '../forms/autocomplete/auto-complete-directive';
import type { Suggestion } from '../forms/autocomplete/suggestion';
import { Field, FieldInput } from '../forms/field';
import { pageParts } from '../forms/page-parts';
import { searchSecurities, type SecuritySuggestion } from './symbol-search';

/** Finds a stock or fund by its symbol or name. Unknown symbols can be typed; the service changes them to capitals. */
@Component({
  selector: 'symbol-field',
  imports: [AutoComplete, FieldInput, pageParts],
  template: `
    <field-frame label="Symbol" [for]="id" [message]="message()">
      <input
        #box
        type="text"
        autocapitalize="characters"
        [field]="this"
        [value]="now() ?? ''"
        [ngAcSrc]="search"
        (ngAcSelect)="Choose($event, box)"
        (input)="_Change(box.value); named.emit('')"
      />
    </field-frame>
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class SymbolField extends Field<string> {
  override readonly placeholder = input('Symbol or name');
  /** The name of the security; empty if it isn't known. */
  readonly named = output<string>();
  protected readonly search = searchSecurities;

  protected Choose(suggestion: Suggestion, box: HTMLInputElement): void {
    const { ticker, name } = suggestion as SecuritySuggestion;
    // The list has inserted the whole suggestion, but the field should contain only the symbol.
    box.value = ticker;
    this._Change(ticker);
    this.named.emit(name);
  }
}
