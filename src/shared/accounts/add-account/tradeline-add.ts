import { Component, input, linkedSignal, output, signal } from '@angular/core';
import type { BudgetAccountRecord, NewAccount } from '../../../../contract/accounts.ts';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { Busy } from '../../directives/busy';
import { DropDown } from '../../forms/dropdown/dropdown';
import { FieldMessage } from '../../forms/field-message';
import { NumberField } from '../../forms/number/number-field';
import { QpField } from '../../forms/qp/qp-field';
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
type Errors = Partial<Record<keyof Input, string>>;

const withLimit = ['credit card', 'line of credit', 'heloc'];

/** The form for an account that the member updates manually. */
@Component({
  selector: 'tradeline-add',
  imports: [Busy, DropDown, FieldMessage, NumberField, QpField],
  templateUrl: 'tradeline-add.html',
  styles: `
    form {
      display: grid;
      gap: 16px;
    }
    .qf-dialog-actions {
      margin-top: 8px;
    }
  `,
})
export class TradelineAdd {
  readonly type = input('');
  readonly input_acc_type = input('', { alias: 'input-acc-type' });
  readonly onCancel = output();
  readonly onComplete = output<NewAccountAnswer>();

  protected readonly typeOptions = accountTypes;
  protected readonly input = linkedSignal<Input>(() => ({
    name: '',
    acc_type: this.input_acc_type() || this.type(),
    balance: null,
    acc_cl: null,
  }));
  protected readonly errors = signal<Errors>({});
  protected readonly adding = change({
    send: (data: Omit<NewAccount, 'requestId'>, once) =>
      API.fetchV3({ method: 'POST', action: 'budgeting/accounts', data, ...once }),
    says: ({ name }) => [`the account “${name}”`, 'was added'],
  });
  protected readonly has_limit = (): boolean => withLimit.includes(this.input().acc_type.toLowerCase());
  protected readonly may_be_overdrawn = (): boolean => this.input().acc_type === 'Bank Account';

  InputSet<K extends keyof Input>(value: Input[K], key: K): void {
    this.input.update((before) => ({ ...before, [key]: value }));
    if (this.errors()[key]) this.ValidateInput(key);
  }

  ValidateInput(key: keyof Input): boolean {
    const { name, acc_type, balance, acc_cl } = this.input();
    const problems: Errors = {
      name: !name.trim() ? 'Please enter a name.' : globalName.test(name) ? '' : globalNameMessage,
      acc_type: acc_type ? '' : 'Please choose a type.',
      // What is in an investment account can follow from its holdings.
      balance: balance === null && acc_type !== 'Investments' ? 'Please enter a balance.' : '',
      acc_cl: this.has_limit() && acc_cl === null ? 'Please enter a credit limit.' : '',
    };
    this.errors.update((before) => ({ ...before, [key]: problems[key] }));
    return !problems[key];
  }

  protected async Save(): Promise<void> {
    const valid = (['name', 'acc_type', 'balance', 'acc_cl'] as const).map((key) => this.ValidateInput(key));
    if (valid.includes(false)) return;
    const { name, acc_type: qfLoanType, balance, acc_cl } = this.input();
    const account = await this.adding.run({
      name: name.trim(),
      qfLoanType,
      balance: balance ?? 0,
      ...(this.has_limit() && { creditLimit: acc_cl ?? 0 }),
    });
    if (account) this.onComplete.emit(account);
  }
}
