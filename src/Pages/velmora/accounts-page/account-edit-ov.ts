import { Component, computed, linkedSignal, signal } from '@angular/core';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { SaveTradelineInput } from '../../../shared/data/report-data';
import { FieldMessage } from '../../../shared/forms/field-message';
import { NumberInput } from '../../../shared/forms/number/number-input';
import { QpField } from '../../../shared/forms/qp/qp-field';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { globalName, globalNameMessage } from '../../../shared/util/validators';
import { balanceOf, nameOf } from './account-facts';

interface AccountEdit {
  account: TradelineRecord;
  /** It is worth what lies in it. */
  has_holdings: boolean;
}

export function nameProblem(name: string): string {
  if (!name.trim()) return 'Please enter a name.';
  if (name.trim().length > 50) return 'Please use at most 50 characters.';
  return globalName.test(name) ? '' : globalNameMessage;
}

/** The member's own name for an account, and the balance of one that no bank keeps up to date. True once it is saved. */
@Component({
  selector: 'account-edit-ov',
  imports: [FieldMessage, NumberInput, QpField],
  templateUrl: 'account-edit-ov.html',
  styles: `
    form {
      display: grid;
      gap: 16px;
      margin-top: 20px;
    }
    .qf-dialog-actions {
      margin-top: 8px;
    }
  `,
})
export class AccountEditOv extends OverlayContent<AccountEdit, boolean> {
  protected readonly name = linkedSignal(() => nameOf(this.data().account));
  protected readonly balance = linkedSignal<number | null>(() => balanceOf(this.data().account) / 100);
  /** What only the bureau knows has the bureau's balance. */
  protected readonly by_hand = computed(() => {
    const account = this.data().account.tradeLineUserData.financialAccountUserData;
    return !!account && !account.synced && !this.data().has_holdings;
  });
  protected readonly nroptions = { delay: 0, decimalPlaces: 2, selectOnFocus: true };

  /** Nothing is said of what is still being typed for the first time. */
  private readonly _checked = signal(false);
  protected readonly errors = computed(() => ({
    name: this._checked() ? nameProblem(this.name()) : '',
    balance: this._checked() && this.by_hand() && this.balance() === null ? 'Please enter balance' : '',
  }));
  protected readonly failed = signal('');
  protected readonly saving = signal(false);

  protected async Save(): Promise<void> {
    this._checked.set(true);
    const { name, balance } = this.errors();
    if (this.saving() || name || balance) return;
    this.saving.set(true);
    this.failed.set('');
    try {
      await this._Send(this.name().trim(), this.balance());
      this.closeDialog?.(true);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }

  private async _Send(accountName: string, budgetingBalance: number | null): Promise<void> {
    const { tradeLineLogicalId, budgetingId: id } = this.data().account;
    const by_hand = this.by_hand() && budgetingBalance !== null && { budgetingBalance };
    if (tradeLineLogicalId) await SaveTradelineInput([{ tradeLineLogicalId, name: accountName, accountName }]);
    if (!id || (tradeLineLogicalId && !by_hand)) return;
    const data = { accountName, ...by_hand };
    const action = 'budgeting/accounts/:id/user-data';
    accepted(await API.fetchV3({ method: 'POST', action, params: { id }, data, events: false }));
  }
}
