import { Component, computed, inject, input, output, viewChild } from '@angular/core';
import { openLinking } from '../../accounts/open-linking';
import { isDebtType } from '../../budget/queries';
import { TransactionsService } from '../../budget/transactions-service';
import { DropDown } from '../../forms/dropdown/dropdown';
import { ngModalDialog } from '../../overlay/modal-dialog';
import { uniqid } from '../../util/uniqid';

/** The account on the other side: of a payment the debt, of a transfer any other. A missing one can be added. */
@Component({
  selector: 'other-account',
  imports: [DropDown, ngModalDialog],
  template: `
    <div class="qf-label" [id]="id">{{ name() }}</div>
    <ng-dropdown
      clearable
      usemap
      hasExternalLinkOption
      externalLinkOptionText="Add an account"
      placeholder="Select..."
      [labelledby]="id"
      [items]="names()"
      [itemsMap]="ids()"
      [value]="value()"
      [disabled]="disabled()"
      (valueChange)="valueChange.emit($event)"
      (onExternalLinkTap)="OnCreateLender()"
    />
    <modal-dialog />
  `,
})
export class OtherAccount {
  /** The account that holds the transaction. */
  readonly own = input.required<string>();
  readonly value = input<string>();
  /** Only debts can be chosen. */
  readonly lender = input(false);
  /** The money came from there. */
  readonly from = input(false);
  readonly disabled = input(false);
  /** Empty when it was taken away. */
  readonly valueChange = output<string>();

  protected readonly id = uniqid('other-account-');
  private readonly _service = inject(TransactionsService);
  private readonly _modal = viewChild.required(ngModalDialog);

  protected readonly name = computed(() => (this.lender() ? 'Lender' : this.from() ? 'Transfer From' : 'Transfer To'));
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
