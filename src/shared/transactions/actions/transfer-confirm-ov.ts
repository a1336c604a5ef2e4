/*
 * Asks for confirmation before both sides of a transfer are changed or deleted. It doesn't do
 * either itself: it closes with true or false and leaves the action to the caller.
 */
import { Component, computed } from '@angular/core';
import type { TransactionRecord } from '../../../../contract/transactions.ts';
import { OverlayContent } from '../../overlay/overlay-content';
import { TransactionSides } from './transaction-sides';

interface TransferConfirmData {
  transferFrom: TransactionRecord;
  transferTo: TransactionRecord;
  /**
   * Chooses the wording and the red button; the answers are the same in both cases.
   */
  delete: boolean;
}

/** Shows both sides of a transfer before they are changed or deleted. Returns true if the member confirms it. */
@Component({
  selector: 'transfer-confirm-ov',
  imports: [TransactionSides],
  template: `
    <div class="qf-dialog">
      <h2>{{ data().delete ? 'Delete both sides of this transfer?' : 'Change both sides of this transfer?' }}</h2>
      <p>
        The transfer shows on both accounts. {{ data().delete ? 'It disappears from both.' : 'It changes on both.' }}
      </p>
      <transaction-sides [sides]="sides()" />
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.(false)">Cancel</button>
        <button class="qf-button" type="button" [class.red]="data().delete" (click)="closeDialog?.(true)">
          {{ data().delete ? 'Delete Both' : 'Change Both' }}
        </button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
      color: var(--qf-muted);
    }
  `,
})
export class TransferConfirmOv extends OverlayContent<TransferConfirmData, boolean> {
  /**
   * TransactionSides keeps this order, so the side that the money comes from is in the first
   * column and the receiving side in the second.
   */
  protected readonly sides = computed(() => [this.data().transferFrom, this.data().transferTo]);
}
