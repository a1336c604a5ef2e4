/*
 * Lists the accounts that hold one security as buttons and closes with the id of the one that is
 * clicked. Each row shows what the account holds and, where figures are missing, a note about
 * them. "Fix It" is plain text inside the same button, so clicking it returns the id like the rest
 * of the row.
 */
import { Component } from '@angular/core';
import type { HoldingAccountEntry } from './holdings';
import { OverlayContent } from '../overlay/overlay-content';
import { cents, formatMoney } from '../util/money';
import { shares } from './shares';

interface HoldingAccounts {
  symbol: string;
  /** Sorted, the account with the most shares first. */
  accounts: HoldingAccountEntry[];
}

/** Chooses between the accounts that contain a security. Returns the id of the account. */
@Component({
  selector: 'holding-acc-ov',
  template: `
    <div class="qf-dialog">
      <h2>Accounts with {{ data().symbol.toUpperCase() }}</h2>
      <div class="list">
        @for (account of data().accounts; track account.id) {
          <button class="qf-row" type="button" (click)="closeDialog?.(account.id)">
            <span class="qf-row-main">
              <span class="qf-name">{{ account.name }}</span>
              @if (note(account); as text) {
                <span class="qf-support qf-muted">{{ text }} <b>Fix It</b></span>
              }
            </span>
            <span class="qf-row-end qf-muted">{{ held(account) }}</span>
          </button>
        }
      </div>
    </div>
  `,
  styles: `
    .list {
      margin: 12px -20px 0;
    }
    .qf-row {
      border: 0;
      background: none;
      color: inherit;
      font: inherit;
    }
    .qf-row-main > * {
      display: block;
    }
    .qf-row + .qf-row::before {
      left: 20px;
    }
  `,
})
export class HoldingAccOv extends OverlayContent<HoldingAccounts, string> {
  /**
   * The test is for undefined, so an amount of 0 is still shown as money. Amounts arrive in
   * dollars and are converted first: 40.5 becomes 4050 cents.
   */
  protected readonly held = ({ amount, shares: count }: HoldingAccountEntry): string =>
    amount === undefined ? shares(count, 2) : formatMoney(cents(amount));
  protected readonly note = ({ needs_cost_fix, needs_value_fix }: HoldingAccountEntry): string => {
    // Both flags are tested first, so the lines below deal with one missing figure at most. The
    // empty string at the end hides the note in the template.
    if (needs_cost_fix && needs_value_fix) return 'Cost and value are missing.';
    if (needs_cost_fix) return 'The cost is missing.';
    return needs_value_fix ? 'The value is missing.' : '';
  };
}
