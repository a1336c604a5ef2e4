/*
 * Offers a form with suggestions for giving a merchant another name. The draft starts from the
 * name input, and both typing and picking a suggestion write to it. Save ends in one of three
 * ways: an unchanged name emits closed, a saved one emits renamed with the new name, and otherwise
 * the form stays open. The parent has to act on both events, since the component doesn't remove
 * itself.
 */
import { afterNextRender, Component, ElementRef, inject, input, output, viewChild } from '@angular/core';
import type { MerchantKey } from '../../../../../contract/merchants.ts';
import { draft } from '../../../../shared/change/draft';
import { AutoComplete } from '../../../../shared/forms/autocomplete/auto-complete-directive';
import { valueOf } from '../../../../shared/forms/autocomplete/suggestion';
import { pageParts } from '../../../../shared/forms/page-parts';
import { mayReplaceForms } from '../../../../shared/overlay/ask-before-leaving';
import { TransactionsService } from '../../../../shared/money/transactions-service';
import { suggestMerchants } from '../../../../shared/transactions/merchants/suggest-merchants';
import { MerchantSave } from './merchant-data';

/** Renames a merchant in all of its transactions. */
@Component({
  selector: 'merchant-name',
  imports: [AutoComplete, pageParts],
  template: `
    <form class="qf-card" [formRoot]="input.fields" (submit)="Save()">
      <field-frame for="merchant-name" label="Merchant Name" [message]="input.problem('name')">
        <input
          #field
          id="merchant-name"
          type="text"
          [formField]="input.fields.name"
          [ngAcSrc]="GetMerchants"
          (ngAcSelect)="input.patch({ name: valueOf($event) })"
        />
      </field-frame>
      <div class="qf-dialog-actions">
        @if (input.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button grey-dark" type="button" (click)="closed.emit()">Cancel</button>
        <button class="qf-button" [busy]="input.busy()">Save</button>
      </div>
    </form>
  `,
})
export class MerchantName {
  readonly name = input.required<string>();
  readonly key = input.required<MerchantKey>();
  readonly closed = output();
  readonly renamed = output<string>();

  /**
   * Makes the imported function available to the template, which turns the chosen suggestion into
   * text with it.
   */
  protected readonly valueOf = valueOf;
  protected readonly input = draft({
    start: () => ({ name: this.name() }),
    // A name of spaces counts as empty. The length is taken before trimming, so 100 characters
    // pass, and 100 followed by a space are too many.
    check: ({ name }) => ({
      name: !name.trim() ? 'Enter a name.' : name.length > 100 ? 'Use at most 100 characters' : '',
    }),
    send: ({ name }, once): Promise<object> => MerchantSave(this.key(), { name: name.trim() }, once),
    says: ({ name }) => [`the name “${name.trim()}”`, 'was saved'],
  });
  private readonly _service = inject(TransactionsService);
  private readonly _field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  constructor() {
    // The input element is there only after the first render; reading the required query in the
    // constructor would throw. Selecting the text lets the member type over the old name at once.
    afterNextRender(() => this._field().nativeElement.select());
  }

  /**
   * An arrow function, because the template hands it over without calling it; a normal method
   * would lose its this and with it the service.
   */
  protected readonly GetMerchants = (term: string): string[] => suggestMerchants(this._service, term);

  /**
   * The order matters: the question about the 'merchant-info' form comes before the request. If
   * the member wants to keep that form, nothing has been saved yet and no event is emitted. The
   * trimmed name is compared, so added spaces alone close the form without a request.
   */
  protected async Save(): Promise<void> {
    const name = this.input().name.trim();
    if (name === this.name()) return this.closed.emit();
    // The page starts anew under the new name.
    if ((await mayReplaceForms('merchant-info')) && (await this.input.send())) this.renamed.emit(name);
  }
}
