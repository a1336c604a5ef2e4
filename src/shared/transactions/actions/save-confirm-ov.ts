/*
 * Asks the member to confirm a change to further transactions, and lists them, at first only a
 * few. The number of rows to show is the only state of its own; the visible rows, the hidden count
 * and the "show more" button follow from it and the overlay's data. Each tap raises that number
 * through nextRows. Both buttons only close the dialog with true or false, and changing the
 * transactions is left to the caller.
 */
import { Component, computed, signal } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { OverlayContent } from '../../overlay/overlay-content';
import { counted } from '../../util/numbers';
import { amountText, dayText } from '../row/row-texts';

/**
 * The merchant appears only in the sentence about future transactions, and applyBtnText labels the
 * button that confirms.
 */
interface SaveConfirmData {
  transactions: TransactionRecord[];
  merchant: string;
  /** What happens to them, such as "Restaurants → Entertainment". */
  changes: string[];
  applyBtnText: string;
}

const first_rows = 5;
const step = 10;
/** Up to this many transactions can be shown in full with a tap. */
const few = 20;

/**
 * The length of the whole list decides, not what is still hidden. With 20 transactions, a tap goes
 * from 5 straight to 20; with 21, it goes to 15 and then to 21, as the result is capped at the
 * total.
 */
export const nextRows = (shown: number, total: number): number =>
  total <= few ? total : Math.min(total, shown + step);

/** Lists the other transactions that a change affects. Returns true if the member confirms it. */
@Component({
  selector: 'save-confirm-ov',
  template: `
    <div class="qf-dialog">
      <h2>{{ title() }}</h2>
      <ul class="changes">
        @for (change of data().changes; track change) {
          <li>{{ change }}</li>
        }
      </ul>
      <p>New ones from {{ data().merchant }} will follow the same rule.</p>
      <ul class="rows">
        @for (transaction of rows(); track transaction.id) {
          <li>
            <span>
              {{ transaction.userDisplayMerchantName }}
              <small class="qf-muted"
                >{{ dayText(transaction.transactionDatetime) }} · {{ transaction.userSubcategoryName }}</small
              >
            </span>
            <span class="qf-money">{{ amount(transaction) }}</span>
          </li>
        }
      </ul>
      @if (hidden() > 0) {
        <button class="qf-link" type="button" (click)="ShowMoreTransactions()">show more</button>
        <div class="qf-caption qf-muted">+ {{ counted(hidden(), 'more transaction') }} not shown for brevity</div>
      }
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.(false)">Cancel</button>
        <button class="qf-button" type="button" (click)="closeDialog?.(true)">{{ data().applyBtnText }}</button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
    ul {
      margin: 12px 0 0;
      padding: 0;
      list-style: none;
    }
    .changes {
      font-weight: 600;
    }
    .rows li {
      display: flex;
      justify-content: space-between;
      gap: 12px;
      padding: 10px 0;
      border-top: 1px solid var(--qf-line);
      line-height: 1.35;
    }
    small {
      display: block;
      font-size: 0.875rem;
    }
  `,
})
export class SaveConfirmOv extends OverlayContent<SaveConfirmData, boolean> {
  /**
   * A template reaches only members of its class, so imported functions are made available as
   * fields, here and below.
   */
  protected readonly dayText = dayText;
  /**
   * May be larger than the list: with three transactions it is still 5.
   */
  private readonly _shown = signal(first_rows);

  protected readonly title = computed(() => {
    const { length } = this.data().transactions;
    return length === 1 ? 'Change one more transaction?' : `Change ${length} more transactions?`;
  });
  /**
   * Slicing stops at the end of a short list, so three transactions give three rows.
   */
  protected readonly rows = computed(() => this.data().transactions.slice(0, this._shown()));
  /**
   * Counted from the rows really shown, not from the limit, so it can't go below zero. At zero,
   * the button and the caption disappear.
   */
  protected readonly hidden = computed(() => this.data().transactions.length - this.rows().length);

  protected readonly amount = amountText;
  protected readonly counted = counted;

  protected ShowMoreTransactions(): void {
    this._shown.update((shown) => nextRows(shown, this.data().transactions.length));
  }
}
