import { Component } from '@angular/core';
import { OverlayContent } from '../../../shared/overlay/overlay-content';

/** Explains that monitoring needs a linked account. Returns true if the member wants to link one now. */
@Component({
  selector: 'sync-to-monitor-ov',
  template: `
    <div class="qf-dialog">
      <h2>Nothing to monitor yet</h2>
      <p class="qf-muted">
        If you want to enable transaction alerts for better budgeting and fraud protection, please sync one of the
        accounts you want to monitor.
      </p>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="sync()">Sync Account</button>
      </div>
    </div>
  `,
  styles: `
    p {
      margin: 12px 0 0;
    }
  `,
})
export class SyncToMonitorOv extends OverlayContent<object, boolean> {
  protected sync(): void {
    this.closeDialog?.(true);
  }
}
