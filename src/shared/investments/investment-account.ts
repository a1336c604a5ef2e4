import { Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { AccountPicker } from '../accounts/account-picker';
import { TransactionsService } from '../money/transactions-service';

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
      [value]="value()"
      [disabled]="disabled()"
      [problem]="problem()"
      (valueChange)="valueChange.emit($event)"
    />
  `,
  styles: `
    :host {
      display: block;
    }
  `,
})
export class InvestmentAccount {
  readonly value = input.required<string>();
  readonly disabled = input(false);
  readonly problem = input<string | undefined>('');
  readonly valueChange = output<string>();

  private readonly _service = inject(TransactionsService);
  protected readonly accounts = computed(() =>
    this._service.GetAccountsByLoanType('Investments').filter(({ isSynced }) => !isSynced),
  );

  constructor() {
    void this._service.LoadAccounts();
    // If there is only one account, choose it.
    effect(() => {
      const [only, ...more] = this.accounts();
      if (only && !more.length && !this.value()) untracked(() => this.valueChange.emit(only.id));
    });
  }
}
