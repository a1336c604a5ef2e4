/*
 * Tells the member that a frozen report must first be unfrozen with TransUnion, and gives them the
 * link for it. The dialog takes no data and gives no answer, so its button does nothing but close
 * it.
 */
import { Component } from '@angular/core';
import { settings } from '../core/settings';
import { OverlayContent } from '../overlay/overlay-content';

/** A report that the member froze at the bureau can't be locked or unlocked in the app. */
@Component({
  selector: 'report-frozen-ov',
  template: `
    <div class="qf-dialog">
      <h2>Your report is frozen</h2>
      <p>
        Since you currently have a credit freeze on your TransUnion credit report please first
        <a class="qf-link plain" target="_blank" rel="noopener" [href]="freezes">unfreeze your report with TransUnion</a
        >. After unfreezing, you will be able to seamlessly lock or unlock your report from Quillfin.
      </p>
      <div class="qf-dialog-actions">
        <button class="qf-button" type="button" (click)="closeDialog?.()">Got It</button>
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
export class ReportFrozenOv extends OverlayContent {
  /**
   * Templates can only read members of their class, so the setting is repeated here.
   */
  protected readonly freezes = settings.freezes;
}
