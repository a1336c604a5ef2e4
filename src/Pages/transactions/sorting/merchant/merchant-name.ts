import {
  Component,
  ElementRef,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  viewChild,
  afterNextRender,
} from '@angular/core';
import type { MerchantKey } from '../../../../../contract/merchants.ts';
import { change } from '../../../../shared/change/change';
import { Busy } from '../../../../shared/directives/busy';
import { TransactionsService } from '../../../../shared/money/transactions-service';
import { AutoComplete } from '../../../../shared/forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../../../shared/forms/autocomplete/suggestion';
import { FieldMessage } from '../../../../shared/forms/field-message';
import { MerchantSave } from './merchant-data';
import { suggestMerchants } from '../../../../shared/transactions/merchants/suggest-merchants';

/** Renames a merchant in all of its transactions. */
@Component({
  selector: 'merchant-name',
  imports: [AutoComplete, Busy, FieldMessage],
  template: `
    <form class="qf-card" novalidate (submit)="$event.preventDefault(); Save()">
      <label class="qf-label" for="merchant-name">Merchant Name</label>
      <div class="qf-field" [class.bad]="error()">
        <input
          #field
          id="merchant-name"
          type="text"
          maxlength="100"
          [value]="typed()"
          [ngAcSrc]="GetMerchants"
          [attr.aria-invalid]="error() ? true : null"
          [attr.aria-describedby]="error() ? 'merchant-name-error' : null"
          (ngAcSelect)="Set(valueOf($event))"
          (input)="Set(field.value)"
        />
      </div>
      @if (error(); as text) {
        <field-message id="merchant-name-error" role="alert" [text]="text" />
      }
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closed.emit()">Cancel</button>
        <button class="qf-button" [busy]="saving.busy()">Save</button>
      </div>
    </form>
  `,
  styles: `
    .qf-dialog-actions {
      margin-top: 16px;
    }
  `,
})
export class MerchantName {
  readonly name = input.required<string>();
  readonly key = input.required<MerchantKey>();
  readonly closed = output();
  readonly renamed = output<string>();

  protected readonly valueOf = (suggestion: Suggestion): string => valueOf(suggestion);
  protected readonly typed = linkedSignal(() => this.name());
  private readonly _mistake = signal('');
  protected readonly saving = change({
    send: (name: string, once) => MerchantSave(this.key(), { name }, once),
    says: (name) => [`the name “${name}”`, 'was saved'],
  });
  protected readonly error = (): string => this._mistake() || this.saving.problem();
  private readonly _service = inject(TransactionsService);
  private readonly _field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  constructor() {
    afterNextRender(() => this._field().nativeElement.select());
  }

  protected readonly GetMerchants = (term: string): string[] => suggestMerchants(this._service, term);

  protected Set(name: string): void {
    this.typed.set(name);
    this._mistake.set('');
    this.saving.clear();
  }

  protected async Save(): Promise<void> {
    const name = this.typed().trim();
    if (name === this.name()) return this.closed.emit();
    if (!name) return this._mistake.set('Enter a name.');
    if (await this.saving.run(name)) this.renamed.emit(name);
  }
}
