import { Component, computed, signal, type WritableSignal } from '@angular/core';
import type { UpgradeLift } from '../../../../contract/plans.ts';
import { API } from '../../api/api';
import { change } from '../../change/change';
import { navigateTo } from '../../core/navigate';
import { pageParts } from '../../forms/page-parts';
import { yesOrNo } from '../../forms/toggles/radio-group';
import { OverlayContent } from '../../overlay/overlay-content';
import { withQuery } from '../../pixels/pixel';

interface LiftData {
  type: UpgradeLift;
  /** The id of the banner that opened this overlay. */
  view_id?: string;
  /** Becomes true when the member is on the waiting list. */
  joined: WritableSignal<boolean>;
}

type Action = 'cashadv_waitlist' | 'go_to_dashboard' | 'nonqualified_creditbuild' | 'qualified_creditbuild';

/**
 * Finds out with two questions whether the credit builder would help. For the cash advance, there is a waiting list.
 */
@Component({
  selector: 'upgrade-lift-compare-ov',
  imports: [pageParts],
  templateUrl: 'upgrade-lift-compare-ov.html',
  styles: `
    radio-group {
      margin-top: var(--qf-4);
    }
    /* The texts of the buttons are too long to be next to each other. */
    .qf-dialog-actions {
      grid-template-columns: 1fr;
    }
    section {
      margin-top: var(--qf-4);
    }
    h3 {
      margin: 0;
      color: var(--qf-muted);
      font-size: 0.8125rem;
      font-weight: 640;
    }
  `,
})
export class UpgradeLiftCompareOv extends OverlayContent<LiftData> {
  protected readonly yesOrNo = yesOrNo;
  protected readonly fields = signal<{ paying?: boolean; switch?: boolean }>({});
  /** Unknown while one answer is "no" and the other one is missing. */
  protected readonly qualified = computed(() => {
    const answers = [this.fields().paying, this.fields().switch];
    if (answers.includes(true)) return true;
    return answers.includes(undefined) ? null : false;
  });
  private readonly _waitlist = change({
    send: (_: null, once) => API.fetchV2({ action: 'payments/JoinCashAdvanceWaitlist', ...once }),
    says: () => ['your place on the waitlist', 'was saved'],
  });
  protected readonly submitting = this._waitlist.busy;
  protected readonly problem = this._waitlist.problem;

  protected InputSet(answer: boolean, name: 'paying' | 'switch'): void {
    // Members who answer the first question with "yes" don't get the second one.
    this.fields.update((fields) => (name === 'paying' ? { paying: answer } : { ...fields, switch: answer }));
  }

  protected Submit(type: Action): void {
    if (type === 'cashadv_waitlist') return void this._JoinWaitlist();
    if (type === 'nonqualified_creditbuild') return this.GotoPremiumFeaturesPage();
    const upgrade = withQuery('/upgrade', { ref: '/credit-builder', upgview_id: this.data().view_id });
    this._Leave(type === 'go_to_dashboard' ? '/dashboard' : upgrade);
  }

  protected GotoPremiumFeaturesPage(): void {
    this._Leave('/identity-protection/premium-features');
  }

  private _Leave(address: string): void {
    this.closeDialog?.();
    navigateTo(address);
  }

  private async _JoinWaitlist(): Promise<void> {
    if (await this._waitlist.run(null)) this.data().joined.set(true);
  }
}
