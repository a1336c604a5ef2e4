/*
 * Collects the name, type, balance and, for some types, credit limit of a manual account, and
 * posts them to the service. A draft holds the values: InputSet patches it, ValidateInput reveals
 * a field's problem, and Save sends it and emits the created account.
 */
import { Component, input, output } from '@angular/core';
import type { BudgetAccountRecord } from '../../../../contract/accounts.ts';
import { API } from '../../api/api';
import { draft } from '../../change/draft';
import { pageParts } from '../../forms/page-parts';
import { globalName, globalNameMessage } from '../../util/validators';
import { accountTypes } from '../account-types';

export type NewAccountAnswer = Pick<BudgetAccountRecord, 'id' | 'qfLoanType' | 'name'>;

interface Input {
  name: string;
  acc_type: string;
  balance: number | null;
  /** The credit limit. */
  acc_cl: number | null;
}

/**
 * Kept in lower case, because hasLimit lowers the chosen type before it looks here.
 */
const withLimit = ['credit card', 'line of credit', 'heloc'];
const hasLimit = ({ acc_type }: Input): boolean => withLimit.includes(acc_type.toLowerCase());

/** The form for an account that the member updates manually. */
@Component({
  selector: 'tradeline-add',
  imports: [pageParts],
  templateUrl: 'tradeline-add.html',
})
export class TradelineAdd {
  readonly type = input('');
  readonly input_acc_type = input('', { alias: 'input-acc-type' });
  readonly onCancel = output();
  readonly onComplete = output<NewAccountAnswer>();

  protected readonly typeOptions = accountTypes;
  protected readonly hasLimit = hasLimit;
  protected readonly input = draft({
    // A preset input-acc-type wins over type. Amounts start as null, not 0, so that check can tell
    // an empty field from an entered zero.
    start: (): Input => ({ name: '', acc_type: this.input_acc_type() || this.type(), balance: null, acc_cl: null }),
    check: (input) => ({
      name: !input.name.trim() ? 'Please enter a name.' : globalName.test(input.name) ? '' : globalNameMessage,
      acc_type: input.acc_type ? '' : 'Please choose a type.',
      // What is in an investment account can follow from its holdings.
      balance: input.balance === null && input.acc_type !== 'Investments' ? 'Please enter a balance.' : '',
      acc_cl: hasLimit(input) && input.acc_cl === null ? 'Please enter a credit limit.' : '',
    }),
    send: (input, once): Promise<NewAccountAnswer> => {
      const { name, acc_type: qfLoanType, balance, acc_cl } = input;
      // For types without a limit this is false, and spreading false adds no creditLimit key, even
      // if a limit was entered before the type was changed.
      const limit = hasLimit(input) && { creditLimit: acc_cl ?? 0 };
      // Only "Investments" passes the check with an empty balance, and it is then sent as 0.
      const data = { name: name.trim(), qfLoanType, balance: balance ?? 0, ...limit };
      return API.fetchV3({ method: 'POST', action: 'budgeting/accounts', data, ...once });
    },
    says: ({ name }) => [`the account “${name.trim()}”`, 'was added'],
  });

  InputSet<K extends keyof Input>(value: Input[K], key: K): void {
    this.input.patch({ [key]: value });
  }

  /** Shows what is wrong with a field, even if the member hasn't changed it. */
  ValidateInput(key: keyof Input): boolean {
    // Both marks are set before the problem is read. The result is true when the field has none.
    this.input.fields[key]().markAsDirty();
    this.input.fields[key]().markAsTouched();
    return !this.input.problem(key);
  }

  protected async Save(): Promise<void> {
    const account = await this.input.send();
    // Without an account in the answer, nothing is emitted and the form stays as it is.
    if (account) this.onComplete.emit(account);
  }
}
