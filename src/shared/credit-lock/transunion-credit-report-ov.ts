/*
 * Shows the state of the credit report with a toggle that leaves the change to the opener.
 * `ManageCreditLock` answers a tap by closing this dialog with true, and then asks its own
 * question. The flags were read when the dialog was opened, while the end of the lock or unlock
 * comes from the shared status.
 */
import { Component, computed } from '@angular/core';
import closed from '@phosphor-icons/core/regular/lock-simple.svg';
import open from '@phosphor-icons/core/regular/lock-simple-open.svg';
import report from '@phosphor-icons/core/regular/file-text.svg';
import { pageParts } from '../forms/page-parts';
import type { PlanKey } from '../plans/plan-names';
import { OverlayContent } from '../overlay/overlay-content';
import { lockedAgain, lockLabel } from './credit-lock';

export interface CreditReportCard {
  is_lock: boolean;
  is_frozen: boolean;
  /**
   * Only colors the icon here. The opener checks the plan when the toggle is tapped.
   */
  plan: PlanKey;
  /** The member wants to lock or unlock the report. */
  lockUnlockToggle: (event: Event) => void;
}

/** Shows whether the report is locked. The opener changes the lock. */
@Component({
  selector: 'transunion-credit-report-ov',
  imports: [pageParts],
  template: `
    <div class="qf-dialog">
      <qf-icon class="report" [class.premium]="data().plan !== 'basic'" [src]="report" />
      <h2>TransUnion Credit Report</h2>
      <p>While it’s locked, nobody can use it to open a loan or a card in your name.</p>
      <div class="lock-toggler">
        <qf-icon [src]="is_on() ? closed : open" />
        <ng-toggle
          [label]="label()"
          [checked]="is_on()"
          [clicktoggle]="false"
          (onTap)="data().lockUnlockToggle($event)"
        />
      </div>
    </div>
  `,
  styles: `
    .report {
      width: 32px;
      height: 32px;
      margin-bottom: 12px;
      color: var(--qf-muted);
    }
    .premium {
      color: var(--qf-primary);
    }
    p {
      margin: 8px 0 0;
      color: var(--qf-muted);
    }
    .lock-toggler {
      display: flex;
      align-items: center;
      gap: 12px;
      margin-top: 20px;
      padding: 6px 16px;
      border-radius: 16px;
      background: var(--qf-sunken);
    }
    ng-toggle {
      flex: 1;
    }
  `,
})
export class TransunionCreditReportOv extends OverlayContent<CreditReportCard, boolean> {
  protected readonly closed = closed;
  protected readonly open = open;
  protected readonly report = report;
  /**
   * `ManageCreditLock` passes `is_lock` as false for a frozen report, which must still appear
   * closed.
   */
  protected readonly is_on = computed(() => this.data().is_frozen || this.data().is_lock);
  /**
   * An unlocked report that will be locked again reads like "Unlocked until Dec 27". Without such
   * a date, nothing is added.
   */
  protected readonly label = computed(() => lockLabel(this.data().is_lock, this.data().is_frozen) + lockedAgain());
}
