import { Component, input, linkedSignal, output, signal } from '@angular/core';
import type { BudgetAccountRecord, NewAccount } from '../../../../contract/accounts.ts';
import { API, HttpFailure } from '../../api/api';
import { accepted } from '../../data/data-module';
import { DropDown } from '../../forms/dropdown/dropdown';
import { FieldMessage } from '../../forms/field-message';
import { NumberField } from '../../forms/number/number-field';
import { QpField } from '../../forms/qp/qp-field';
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
  imports: [DropDown, FieldMessage, NumberField, QpField],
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
  protected readonly failed = signal('');
  protected readonly saving = signal(false);
  protected readonly has_limit = (): boolean => withLimit.includes(this.input().acc_type.toLowerCase());

  /** Sending the same input again reuses the id, so that a retry can't create a second account. */
  private _request = { key: '', id: '' };

  InputSet<K extends keyof Input>(value: Input[K], key: K): void {
    this.input.update((before) => ({ ...before, [key]: value }));
    if (this.errors()[key]) this.ValidateInput(key);
  }

  ValidateInput(key: keyof Input): boolean {
    const { name, acc_type, acc_cl } = this.input();
    const problems: Errors = {
      name: name.trim() ? '' : 'Please enter a name.',
      acc_type: acc_type ? '' : 'Please choose a type.',
      acc_cl: this.has_limit() && acc_cl === null ? 'Please enter a credit limit.' : '',
    };
    this.errors.update((before) => ({ ...before, [key]: problems[key] }));
    return !problems[key];
  }

  protected async Save(): Promise<void> {
    const valid = (['name', 'acc_type', 'acc_cl'] as const).map((key) => this.ValidateInput(key));
    if (this.saving() || valid.includes(false)) return;
    const { name, acc_type: qfLoanType, balance, acc_cl } = this.input();
    const data: Omit<NewAccount, 'requestId'> = {
      name: name.trim(),
      qfLoanType,
      balance: balance ?? 0,
      ...(this.has_limit() && { creditLimit: acc_cl ?? 0 }),
    };
    const key = JSON.stringify(data);
    if (key !== this._request.key) this._request = { key, id: crypto.randomUUID() };
    this.saving.set(true);
    this.failed.set('');
    try {
      const request = { ...data, requestId: this._request.id };
      const answer = await API.fetchV3({ method: 'POST', action: 'budgeting/accounts', data: request, retry: 1 });
      this.onComplete.emit(accepted(answer));
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }
}
