import { Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { AccountPicker } from '../accounts/account-picker';
import { TransactionsService } from '../money/transactions-service';

/** One of the investment accounts that no bank keeps up to date: only there the member says what happens. */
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
    // Where there is one, that is meant.
    effect(() => {
      const [only, ...more] = this.accounts();
      if (only && !more.length && !this.value()) untracked(() => this.valueChange.emit(only.id));
    });
  }
}
