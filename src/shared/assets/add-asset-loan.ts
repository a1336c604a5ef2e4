/*
 * The button opens the linking dialog with a loan type that depends on the kind of asset. If that
 * succeeds, the loans are loaded again into the form's `loanList`, and a loan that wasn't there
 * before is entered in the form's draft. Nothing is saved here.
 */
import { Component, input } from '@angular/core';
import { openLinking } from '../accounts/open-linking';
import { TuReportFetch } from '../data/report-data';
import { dialogHost } from '../overlay/modal-dialog';
import { mayEdit } from '../session/user-session';
import { loansFor } from './asset-data';
import type { AssetForm } from './asset-form';

const types = { property: 'Home Loan', vehicle: 'Car Loan', other: undefined };

/** For members whose loan isn't among those that they can choose. It is chosen once they have added it. */
@Component({
  selector: 'add-asset-loan',
  template: `
    @if (may_edit) {
      <button class="qf-link" type="button" (click)="AddLoan()">Add a loan</button>
    }
  `,
})
export class AddAssetLoan {
  readonly form = input.required<AssetForm>();
  protected readonly may_edit = mayEdit();
  private readonly _dialog = dialogHost();

  protected async AddLoan(): Promise<void> {
    const { kind, loanList, input } = this.form();
    const options = { direct: false, returnTo: '/net-worth' };
    if (!(await openLinking(this._dialog, { qfLoanType: types[kind] }, options))) return;
    // Must be read before the list is replaced, or no loan would look new.
    const before = new Set(loanList().map(({ id }) => id));
    loanList.set(loansFor(kind, await TuReportFetch()));
    // Picks a loan only if exactly one is new: from a to a, b it is b, but from a to a, b, c none.
    const [added, ...more] = loanList().filter(({ id }) => !before.has(id));
    // A vehicle's new loan replaces the earlier choice, while a home keeps its loans and gets one
    // more.
    if (added && !more.length)
      this.form().SetInput(kind === 'vehicle' ? [added.id] : [...input().loans, added.id], 'loans');
  }
}
