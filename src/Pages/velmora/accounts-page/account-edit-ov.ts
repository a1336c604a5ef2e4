/*
 * Lets the member change an account's name in a dialog. The draft starts with the name from
 * `nameOf`, checks it with `nameProblem` and sends it to one of two places, depending on which id
 * the account has. The dialog closes with true once the draft reports that sending worked.
 */
import { Component } from '@angular/core';
import type { TradelineRecord } from '../../../../contract/report.ts';
import { draft } from '../../../shared/change/draft';
import { SaveTradelineInput } from '../../../shared/data/report-data';
import { pageParts } from '../../../shared/forms/page-parts';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { globalName, globalNameMessage } from '../../../shared/util/validators';
import { nameOf } from './account-facts';
import { saveUserData } from './user-data';

/**
 * Returns an empty string for a name that is fine. The length counts without outer spaces, because
 * `send` trims too: 50 letters and a trailing space pass the length check. The pattern, however,
 * is tested on the name as typed.
 */
function nameProblem(name: string): string {
  if (!name.trim()) return 'Please enter a name.';
  if (name.trim().length > 50) return 'Please use at most 50 characters.';
  return globalName.test(name) ? '' : globalNameMessage;
}

/** Renames an account. Returns true if the name was saved. */
@Component({
  selector: 'account-edit-ov',
  imports: [pageParts],
  template: `
    <form class="qf-dialog" [formRoot]="account.fields" (submit)="Save()">
      <h2>Edit Account</h2>
      <qf-text-field label="Account Name" [formField]="account.fields.name" />
      <div class="qf-dialog-actions">
        @if (account.problem(); as text) {
          <field-message role="alert" [text]="text" />
        }
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Cancel</button>
        <button class="qf-button" [busy]="account.busy()">Save</button>
      </div>
    </form>
  `,
})
export class AccountEditOv extends OverlayContent<{ account: TradelineRecord }, boolean> {
  protected readonly account = draft({
    start: () => ({ name: nameOf(this.data().account) }),
    check: ({ name }) => ({ name: nameProblem(name) }),
    send: async ({ name }, once): Promise<void> => {
      const accountName = name.trim();
      const { tradeLineLogicalId, budgetingId } = this.data().account;
      // The logical id comes first: an account that has both ids is saved through
      // `SaveTradelineInput`, and `budgetingId` counts just when the other one is missing.
      if (tradeLineLogicalId) await SaveTradelineInput([{ tradeLineLogicalId, name: accountName, accountName }], once);
      else if (budgetingId) await saveUserData(budgetingId, { accountName }, once);
    },
    says: ({ name }) => [`the name “${name.trim()}”`, 'was saved'],
  });

  protected async Save(): Promise<void> {
    if (await this.account.send()) this.closeDialog?.(true);
  }
}
