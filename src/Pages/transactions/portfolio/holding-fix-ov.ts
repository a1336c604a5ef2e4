/*
 * Lets a member fill in the cost or market value that a holding lacks in one account. Save checks
 * the fields against the account's two flags, posts them and closes the dialog with true. When a
 * request fails with an HttpFailure, the dialog stays open and shows its message, so the entered
 * amounts aren't lost.
 */
import { Component, signal } from '@angular/core';
import { API, HttpFailure } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { NumberInput } from '../../../shared/forms/number/number-input';
import type { HoldingAccountEntry } from '../../../shared/investments/holdings';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

interface HoldingToFix {
  symbol: string;
  account: HoldingAccountEntry;
}

/** Asks for what is missing of a holding in one account. True once it is saved. */
@Component({
  selector: 'holding-fix-ov',
  imports: [NumberInput],
  templateUrl: 'holding-fix-ov.html',
  styles: `
    form {
      display: grid;
      gap: 16px;
    }
    p {
      margin: 12px 0 0;
    }
    .qf-dialog-actions {
      margin-top: 8px;
    }
  `,
})
export class HoldingFixOv extends OverlayContent<HoldingToFix, boolean> {
  protected readonly cost = signal<number | null>(null);
  protected readonly value = signal<number | null>(null);
  protected readonly problem = signal('');
  protected readonly saving = signal(false);

  protected async Save(): Promise<void> {
    // Ignores a second submit while the first request is running.
    if (this.saving()) return;
    const { symbol, account } = this.data();
    // An empty field holds null and becomes undefined here. A typed 0 stays 0 and therefore counts
    // as an amount.
    const [costBasis, marketValue] = [this.cost() ?? undefined, this.value() ?? undefined];
    // Only a flagged amount is required. With needs_cost_fix alone, an empty market value doesn't
    // stop the save.
    const missing =
      (account.needs_cost_fix && costBasis === undefined) || (account.needs_value_fix && marketValue === undefined);
    this.problem.set(missing ? 'Please enter an amount.' : '');
    if (missing) return;
    this.saving.set(true);
    try {
      const params = { accountId: account.id, symbol };
      const data = { costBasis, marketValue };
      const action = 'investments/holdings/:accountId/:symbol';
      accepted(await API.fetchV3({ method: 'POST', action, params, data, events: false }));
      this.closeDialog?.(true);
    } catch (failure) {
      // Other errors are passed on instead of being shown to the member. The finally block still
      // runs and frees the form.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.saving.set(false);
    }
  }
}
