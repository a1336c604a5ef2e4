import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { AccountPicker } from '../../accounts/account-picker';
import { isDebtType } from '../../money/queries';
import { TransactionsService } from '../../money/transactions-service';

/**
 * An account of a transaction. Without a label it is the one on the other side: of a payment the debt, of a transfer any
 * other.
 */
@Component({
  selector: 'account-field',
  imports: [AccountPicker],
  template: `
    <account-picker
      return-to="/transactions"
      [label]="name()"
      [accounts]="accounts()"
      [value]="value()"
      [clearable]="!required()"
      [disabled]="disabled()"
      [problem]="problem()"
      (valueChange)="valueChange.emit($event)"
    />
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

  private readonly _service = inject(TransactionsService);

  protected readonly name = computed(
    () => this.label() || (this.lender() ? 'Lender' : this.from() ? 'Transfer From' : 'Transfer To'),
  );
  protected readonly accounts = computed(() =>
    this._service
      .GetAccounts()
      .filter(({ id, qfLoanType }) => id !== this.own() && (!this.lender() || isDebtType(qfLoanType))),
  );
}
