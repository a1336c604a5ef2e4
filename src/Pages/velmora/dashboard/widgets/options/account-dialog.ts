import { Component, computed, inject } from '@angular/core';
import { TransactionsService } from '../../../../../shared/money/transactions-service';
import { OptionDialog } from './option-dialog';

/** Limits a card to one account, or shows all. Choosing an option saves it and closes the dialog. */
@Component({
  selector: 'widget-option-account-radio',
  template: `
    <div class="qf-dialog">
      <h2>Accounts</h2>
      <div role="radiogroup" aria-label="Accounts">
        @for (account of accounts(); track account.id) {
          <label class="qf-check">
            <input
              type="radio"
              name="account"
              [checked]="account.id === selectedAccount()"
              [disabled]="saving()"
              (change)="AccSelected(account.id)"
            />
            {{ account.name }}
          </label>
        }
      </div>
      @if (problem()) {
        <p class="qf-message bad" role="alert">{{ problem() }}</p>
      }
    </div>
  `,
})
export class WidgetOptionAccountRadio extends OptionDialog {
  private readonly _money = inject(TransactionsService);

  protected readonly selectedAccount = computed(() => this.data().widgetService.GetWidgetAccountRadio());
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

  protected async AccSelected(accountId: string): Promise<void> {
    const { updates } = this.data().widgetService;
    updates.next({ type: 'accounts-radio-saving', value: true });
    await this._Store({ accountId });
    updates.next({ type: 'accounts-radio-saving', value: false });
  }
}
