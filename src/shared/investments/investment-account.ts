import { Component, computed, inject } from '@angular/core';
import { AccountPicker } from '../accounts/account-picker';
import { Field } from '../forms/field';
import type { BudgetAccount } from '../money/budget-store';
import { TransactionsService } from '../money/transactions-service';

const manualAccounts = (service: TransactionsService): BudgetAccount[] =>
  service.GetAccountsByLoanType('Investments').filter(({ isSynced }) => !isSynced);

/** The account with which a form begins: if there is only one, it is chosen. */
export function onlyAccount(service: TransactionsService): string {
  const [only, ...more] = manualAccounts(service);
  return only && !more.length ? only.id : '';
}

/** Chooses an investment account that isn't synced. In synced accounts, members can't add activities. */
@Component({
  selector: 'investment-account',
  imports: [AccountPicker],
  template: `
    <account-picker
      label="Account"
      type="Investments"
      return-to="/portfolio"
      [accounts]="accounts()"
      [value]="now() ?? ''"
      [problem]="message()"
      (valueChange)="_Change($event)"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class InvestmentAccount extends Field<string> {
  private readonly _service = inject(TransactionsService);
  protected readonly accounts = computed(() => manualAccounts(this._service));

  constructor() {
    super();
    void this._service.LoadAccounts();
  }
}
