import { Component, computed, linkedSignal, signal } from '@angular/core';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { HttpFailure } from '../../../shared/api/api';
import { SaveTradelineInput } from '../../../shared/data/report-data';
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
  imports: [QpField],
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
  protected readonly failed = signal('');
  protected readonly saving = signal(false);

  protected async Save(): Promise<void> {
    this._checked.set(true);
    if (this.saving() || this.problem()) return;
    this.saving.set(true);
    this.failed.set('');
    const accountName = this.name().trim();
    const { tradeLineLogicalId, budgetingId } = this.data().account;
    try {
      if (tradeLineLogicalId) await SaveTradelineInput([{ tradeLineLogicalId, name: accountName, accountName }]);
      else if (budgetingId) await saveUserData(budgetingId, { accountName });
      this.closeDialog?.(true);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }
}
