import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { AccountPicker } from '../../accounts/account-picker';
import { isDebtType } from '../../money/queries';
import { TransactionsService } from '../../money/transactions-service';

/**
 * Chooses an account for a transaction. Without a label, it is the other account: the debt that is paid, or the other
 * side of a transfer.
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
  /** The account of the transaction itself, which can't also be the other one. */
  readonly own = input('');
  readonly value = input<string>();
  /** Only debts can be chosen. */
  readonly lender = input(false);
  /** The money came from the other account. */
  readonly from = input(false);
  /** Replaces the default label. */
  readonly label = input('');
  readonly required = input(false, { transform: booleanAttribute });
  readonly problem = input<string | undefined>('');
  readonly disabled = input(false);
  /** The id of the chosen account; empty if the choice was cleared. */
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
