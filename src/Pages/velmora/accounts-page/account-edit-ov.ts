import { Component, computed, linkedSignal, signal } from '@angular/core';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { change } from '../../../shared/change/change';
import { SaveTradelineInput } from '../../../shared/data/report-data';
import { Busy } from '../../../shared/directives/busy';
import { QpField } from '../../../shared/forms/qp/qp-field';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { globalName, globalNameMessage } from '../../../shared/util/validators';
import { nameOf } from './account-facts';
import { saveUserData } from './user-data';

function nameProblem(name: string): string {
  if (!name.trim()) return 'Please enter a name.';
  if (name.trim().length > 50) return 'Please use at most 50 characters.';
  return globalName.test(name) ? '' : globalNameMessage;
}

/** Renames an account. Returns true if the name was saved. */
@Component({
  selector: 'account-edit-ov',
  imports: [Busy, QpField],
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
export class AccountEditOv extends OverlayContent<{ account: TradelineRecord }, boolean> {
  protected readonly name = linkedSignal(() => nameOf(this.data().account));

  /** The error only appears after the first attempt to save, not while the member is still typing. */
  private readonly _checked = signal(false);
  protected readonly problem = computed(() => (this._checked() ? nameProblem(this.name()) : ''));
  protected readonly rename = change({
    send: async (accountName: string, once) => {
      const { tradeLineLogicalId, budgetingId } = this.data().account;
      if (tradeLineLogicalId) await SaveTradelineInput([{ tradeLineLogicalId, name: accountName, accountName }], once);
      else if (budgetingId) await saveUserData(budgetingId, { accountName }, once);
    },
    says: (name) => [`the name “${name}”`, 'was saved'],
  });

  protected async Save(): Promise<void> {
    this._checked.set(true);
    if (!this.problem() && (await this.rename.run(this.name().trim()))) this.closeDialog?.(true);
  }
}
