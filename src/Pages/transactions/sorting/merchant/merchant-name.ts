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
import { HttpFailure } from '../../../../shared/api/api';
import { TransactionsService } from '../../../../shared/money/transactions-service';
import { AutoComplete } from '../../../../shared/forms/autocomplete/auto-complete-directive';
import { type Suggestion, valueOf } from '../../../../shared/forms/autocomplete/suggestion';
import { FieldMessage } from '../../../../shared/forms/field-message';
import { suggestMerchants } from '../../../../shared/transactions/merchants/suggest-merchants';

/** Renames a merchant in all of its transactions. */
@Component({
  selector: 'merchant-name',
  imports: [AutoComplete, FieldMessage],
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
        <button class="grey-dark" type="button" (click)="closed.emit()">Cancel</button>
        <button class="blue" [class.loadactive]="saving()" [attr.aria-busy]="saving()">Save</button>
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
  readonly save = input.required<(name: string) => Promise<unknown>>();
  readonly closed = output();

  protected readonly valueOf = (suggestion: Suggestion): string => valueOf(suggestion);
  protected readonly typed = linkedSignal(() => this.name());
  protected readonly error = signal('');
  protected readonly saving = signal(false);
  private readonly _service = inject(TransactionsService);
  private readonly _field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  constructor() {
    afterNextRender(() => this._field().nativeElement.select());
  }

  protected readonly GetMerchants = (term: string): string[] => suggestMerchants(this._service, term);

  protected Set(name: string): void {
    this.typed.set(name);
    this.error.set('');
  }

  protected async Save(): Promise<void> {
    const name = this.typed().trim();
    if (this.saving()) return;
    if (name === this.name()) return this.closed.emit();
    if (!name) return this.error.set('Enter a name.');
    this.saving.set(true);
    try {
      await this.save()(name);
      this.closed.emit();
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.error.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }
}
