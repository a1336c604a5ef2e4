/*
 * Shows a dialog with one button per account, so that a member can pick where to look at a
 * holding. The accounts appear in the order in which they are handed over, so the caller has to
 * sort them. A click closes the dialog with the account's id as its result.
 */
import { Component } from '@angular/core';
import type { HoldingAccountEntry } from '../../../shared/investments/holdings';
import { OverlayContent } from '../../../shared/overlay/overlay-content';
import { shares } from './shares';

interface HoldingAccounts {
  symbol: string;
  /** The one with most shares first. */
  accounts: HoldingAccountEntry[];
}

/** The accounts in which a security lies. It closes with the id of the chosen one. */
@Component({
  selector: 'holding-acc-ov',
  template: `
    <div class="qf-dialog">
      <h2>Accounts with {{ data().symbol.toUpperCase() }}</h2>
      <div class="list">
        @for (account of data().accounts; track account.id) {
          <button class="qf-row" type="button" (click)="closeDialog?.(account.id)">
            <span class="qf-row-main qf-name">{{ account.name }}</span>
            <span class="qf-row-end qf-muted">{{ shares(account.shares, 2) }}</span>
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
    .qf-row + .qf-row::before {
      left: 20px;
    }
  `,
})
export class HoldingAccOv extends OverlayContent<HoldingAccounts, string> {
  /**
   * A template reaches only members of its class, hence this copy. At two decimals, 1234.567 units
   * read "1,234.57 shares", and exactly 1 reads "1 share".
   */
  protected readonly shares = shares;
}
