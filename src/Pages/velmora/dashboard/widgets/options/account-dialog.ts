import { Component, computed, inject } from '@angular/core';
import { TransactionsService } from '../../../../../shared/money/transactions-service';
import { formValue } from '../../../../../shared/forms/form-value';
import { OptionDialog } from './option-dialog';
import { OptionFrame } from './option-frame';

/** Limits a card to one account, or shows all. */
@Component({
  selector: 'widget-option-account-radio',
  imports: [OptionFrame],
  template: `
    <option-frame
      title="Accounts"
      [problem]="problem()"
      [saving]="saving()"
      (onSave)="Save()"
      (onCancel)="closeDialog?.(null)"
    >
      <div role="radiogroup" aria-label="Accounts">
        @for (account of accounts(); track account.id) {
          <label class="qf-check">
            <input
              type="radio"
              name="account"
              [checked]="account.id === selectedAccount()"
              (change)="AccSelected(account.id)"
            />
            {{ account.name }}
          </label>
        }
      </div>
    </option-frame>
  `,
})
export class WidgetOptionAccountRadio extends OptionDialog {
  private readonly _money = inject(TransactionsService);

  protected readonly selectedAccount = formValue(() => this.data().widgetService.GetWidgetAccountRadio());
  private readonly _invested = computed(() => this.data().widgetService.widgetType === '#INVESTMENT_PERFORMANCE');
  protected readonly accounts = computed(() => [
    { id: 'all', name: this._invested() ? 'All Investment Accounts' : 'All Accounts' },
    ...this._money
      .GetAccounts()
      .filter((account) =>
        this._invested() ? account.hasInvestmentTransaction && account.isSynced : account.hasTransaction,
      ),
  ]);

  constructor() {
    super();
    void this._money.LoadAccounts();
  }

  protected AccSelected(accountId: string): void {
    this.selectedAccount.set(accountId);
  }

  protected async Save(): Promise<void> {
    const { updates } = this.data().widgetService;
    updates.next({ type: 'accounts-radio-saving', value: true });
    await this._Store({ accountId: this.selectedAccount() });
    updates.next({ type: 'accounts-radio-saving', value: false });
  }
}
