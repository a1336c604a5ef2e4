import { Component, computed } from '@angular/core';
import { draft } from '../../../shared/change/draft';
import { pageParts } from '../../../shared/forms/page-parts';
import type { Answers } from '../../../shared/forms/toggles/radio-group';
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

interface Input {
  tracking: Way | null;
  balance: number | null;
}

/** 1: calculated from the holdings. 2: entered manually. */
type Way = 1 | 2;
const ways: Answers<Way> = [
  [1, 'Track Account balance based on Holdings'],
  [2, 'Manually input Account Balance'],
];

/** Changes the balance of an account that isn't synced. Returns true if it was saved. */
@Component({
  selector: 'balance-edit-ov',
  imports: [pageParts],
  templateUrl: 'balance-edit-ov.html',
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class BalanceEditOv extends OverlayContent<BalanceEdit, boolean> {
  protected readonly ways = ways;
  protected readonly input = draft({
    start: (): Input => {
      const { userManualBalance, has_holdings, balance } = this.data();
      return { tracking: userManualBalance ? 2 : has_holdings ? 1 : null, balance };
    },
    check: ({ tracking, balance }) => {
      const { is_investment, has_holdings } = this.data();
      const missing = is_investment ? 'Please enter a valid balance.' : 'Please enter balance';
      return {
        tracking:
          tracking === 1 && !has_holdings
            ? 'You need to add at least one holding to start tracking your balance.'
            : is_investment && !tracking
              ? 'Please select an option'
              : '',
        balance: this.by_hand() && balance === null ? missing : '',
      };
    },
    send: ({ balance }, once): Promise<void> => {
      const by_hand = this.by_hand() && { budgetingBalance: balance ?? 0 };
      const way = this.data().is_investment && { userManualBalance: this.by_hand() };
      return saveUserData(this.data().id, { ...by_hand, ...way }, once);
    },
    says: () => ['the balance', 'was saved'],
  });
  protected readonly by_hand = computed((): boolean => !this.data().is_investment || this.input().tracking === 2);

  /** The new balance, if the holdings are worth less or more than the member has entered. */
  protected readonly becomes = computed(() => {
    const { held, has_holdings, balance } = this.data();
    const differs = has_holdings && held !== undefined && held !== cents(balance);
    return this.input().tracking === 1 && differs ? formatMoney(held) : '';
  });

  protected async Save(): Promise<void> {
    if (await this.input.send()) this.closeDialog?.(true);
  }
}
