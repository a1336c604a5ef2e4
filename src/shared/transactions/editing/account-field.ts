import { booleanAttribute, Component, computed, inject, input, output, viewChild } from '@angular/core';
import { openLinking } from '../../accounts/open-linking';
import { isDebtType } from '../../budget/queries';
import { TransactionsService } from '../../budget/transactions-service';
import { DropDown } from '../../forms/dropdown/dropdown';
import { FieldMessage } from '../../forms/field-message';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { uniqid } from '../../util/uniqid';

/**
 * An account of a transaction. Without a label it is the one on the other side: of a payment the debt, of a transfer any
 * other. A missing one can be added.
 */
@Component({
  selector: 'account-field',
  imports: [DropDown, FieldMessage, ngModalDialog],
  template: `
    <div class="qf-label" [id]="id">{{ name() }}</div>
    <ng-dropdown
      usemap
      hasExternalLinkOption
      externalLinkOptionText="Add an account"
      placeholder="Select..."
      [labelledby]="id"
      [items]="names()"
      [itemsMap]="ids()"
      [value]="value()"
      [clearable]="!required()"
      [disabled]="disabled()"
      [invalid]="!!problem()"
      (valueChange)="valueChange.emit($event)"
      (onExternalLinkTap)="OnCreateLender()"
    />
    @if (problem(); as text) {
      <field-message [text]="text" />
    }
    <modal-dialog />
  `,
})
export class AccountField {
  /** The account that holds the transaction: it is no choice for the other side. */
  readonly own = input('');
  readonly value = input<string>();
  /** Only debts can be chosen. */
  readonly lender = input(false);
  /** The money came from there. */
  readonly from = input(false);
  /** In place of what it is called otherwise. */
  readonly label = input('');
  readonly required = input(false, { transform: booleanAttribute });
  readonly problem = input<string | undefined>('');
  readonly disabled = input(false);
  /** Empty when it was taken away. */
  readonly valueChange = output<string>();

  protected readonly id = uniqid('account-field-');
  private readonly _service = inject(TransactionsService);
  private readonly _modal = viewChild.required(ngModalDialog);

  protected readonly name = computed(
    () => this.label() || (this.lender() ? 'Lender' : this.from() ? 'Transfer From' : 'Transfer To'),
  );
  private readonly _accounts = computed(() =>
    this._service
      .GetAccounts()
      .filter(({ id, qfLoanType }) => id !== this.own() && (!this.lender() || isDebtType(qfLoanType))),
  );
  protected readonly ids = computed(() => this._accounts().map(({ id }) => id));
  protected readonly names = computed(() => this._accounts().map(({ name }) => name));

  /** The one that was added is the one that was meant. */
  protected async OnCreateLender(): Promise<void> {
    const before = new Set(this.ids());
    if (!(await openLinking(this._modal(), {}, { direct: false, returnTo: '/transactions' }))) return;
    await this._service.LoadAccounts(false, true);
    const [added, ...more] = this.ids().filter((id) => !before.has(id));
    if (added && !more.length) this.valueChange.emit(added);
  }
}
