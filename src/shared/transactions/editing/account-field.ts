import { booleanAttribute, Component, computed, inject, input, output } from '@angular/core';
import { AccountPicker } from '../../accounts/account-picker';
import type { BudgetAccount } from '../../money/budget-store';
import { TransactionsService } from '../../money/transactions-service';

export type UnlistedAccount = Pick<BudgetAccount, 'id' | 'name'>;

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
  /** Another account that can be chosen. */
  readonly unlisted = input<UnlistedAccount>();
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
  protected readonly accounts = computed((): UnlistedAccount[] => {
    const all = this.lender() ? this._service.GetLenders() : this._service.GetAccounts();
    // Payments still name a loan that is paid off.
    const isClosed = ({ id, only }: BudgetAccount): boolean => only === 'closed' && id === this.value();
    const unlisted = this.unlisted() ?? this._service.GetEveryAccount().find(isClosed);
    const is_missing = unlisted && !all.some(({ id }) => id === unlisted.id);
    return [...(is_missing ? [unlisted] : []), ...all].filter(({ id }) => id !== this.own());
  });
}
