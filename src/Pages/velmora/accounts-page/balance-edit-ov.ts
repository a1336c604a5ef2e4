import { Component, computed, linkedSignal, signal } from '@angular/core';
import type { AccountInput } from '../../../../contract/account-pages.ts';
import { change } from '../../../shared/change/change';
import { Busy } from '../../../shared/directives/busy';
import { NumberField } from '../../../shared/forms/number/number-field';
import { type Answers, RadioGroup } from '../../../shared/forms/toggles/radio-group';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { cents, formatMoney } from '../../../shared/util/money';
import { saveUserData } from './user-data';

interface BalanceEdit {
  id: string;
  /** In dollars. */
  balance: number;
  /** The balance can be calculated from the holdings. */
  is_investment: boolean;
  has_holdings: boolean;
  /** What the holdings are worth, in cents, if it is known. */
  held?: number;
  userManualBalance: boolean;
}

/** 1: calculated from the holdings. 2: entered manually. */
const ways: Answers<1 | 2> = [
  [1, 'Track Account balance based on Holdings'],
  [2, 'Manually input Account Balance'],
];

/** Changes the balance of an account that isn't synced. Returns true if it was saved. */
@Component({
  selector: 'balance-edit-ov',
  imports: [Busy, NumberField, RadioGroup],
  templateUrl: 'balance-edit-ov.html',
  styles: `
    form {
      display: grid;
      gap: 16px;
    }
    p {
      margin: 0;
    }
    .qf-dialog-actions {
      margin-top: 0;
    }
  `,
})
export class BalanceEditOv extends OverlayContent<BalanceEdit, boolean> {
  protected readonly balance = linkedSignal<number | null>(() => this.data().balance);
  protected readonly ways = ways;
  protected readonly tracking = linkedSignal<1 | 2 | null>(() => {
    const { userManualBalance, has_holdings } = this.data();
    return userManualBalance ? 2 : has_holdings ? 1 : null;
  });
  protected readonly by_hand = computed(() => !this.data().is_investment || this.tracking() === 2);

  /** The new balance, if the holdings are worth less or more than the member has entered. */
  protected readonly becomes = computed(() => {
    const { held, has_holdings, balance } = this.data();
    const differs = has_holdings && held !== undefined && held !== cents(balance);
    return this.tracking() === 1 && differs ? formatMoney(held) : '';
  });

  private readonly _checked = signal(false);
  protected readonly errors = computed(() => ({
    tracking:
      this.tracking() === 1 && !this.data().has_holdings
        ? 'You need to add at least one holding to start tracking your balance.'
        : this._checked() && this.data().is_investment && !this.tracking()
          ? 'Please select an option'
          : '',
    balance:
      this._checked() && this.by_hand() && this.balance() === null
        ? this.data().is_investment
          ? 'Please enter a valid balance.'
          : 'Please enter balance'
        : '',
  }));
  protected readonly balancing = change({
    send: (data: AccountInput, once) => saveUserData(this.data().id, data, once),
    says: () => ['the balance', 'was saved'],
  });

  protected async Save(): Promise<void> {
    this._checked.set(true);
    const { tracking, balance } = this.errors();
    if (tracking || balance) return;
    const by_hand = this.by_hand() && { budgetingBalance: this.balance() ?? 0 };
    const way = this.data().is_investment && { userManualBalance: this.by_hand() };
    if (await this.balancing.run({ ...by_hand, ...way })) this.closeDialog?.(true);
  }
}
