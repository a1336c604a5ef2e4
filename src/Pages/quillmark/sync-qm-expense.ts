import { Component } from '@angular/core';
import { OverlayContent } from '../../shared/overlay/overlay-content';

/** Explains that expenses can only be updated from synced accounts, and offers to sync one. */
@Component({
  selector: 'sync-qm-expense',
  template: `
    <div class="qf-dialog">
      <h2>Let’s sync your accounts</h2>
      <p>
        Before we can automatically update the expenses portion of your Quillmark, please sync your checking and credit
        card accounts.
      </p>
      <div class="qf-dialog-actions">
        <button class="qf-button grey-dark" type="button" (click)="closeDialog?.()">Back</button>
        <button class="qf-button" type="button" (click)="closeDialog?.({ type: 'sync_now' })">Sync Now</button>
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
export class SyncQmExpense extends OverlayContent<object, { type: 'sync_now' }> {}
