import { Component, computed, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import type { UpgradeLift } from '../../../../contract/plans.ts';
import { API, HttpFailure } from '../../api/api';
import { navigateTo } from '../../core/navigate';
import { accepted } from '../../data/data-module';
import { RadioGroup, yesOrNo } from '../../forms/toggles/radio-group';
import { OverlayContent } from '../../overlay/overlay-content';
import { withQuery } from '../../pixels/pixel';

interface LiftData {
  type: UpgradeLift;
  /** Of the banner. */
  view_id?: string;
}

type Action = 'cashadv_waitlist' | 'go_to_dashboard' | 'nonqualified_creditbuild' | 'qualified_creditbuild';

/** Two questions tell whether the credit builder helps; for the cash advance there is a waiting list. */
@Component({
  selector: 'upgrade-lift-compare-ov',
  imports: [MatButton, RadioGroup],
  templateUrl: 'upgrade-lift-compare-ov.html',
  styles: `
    radio-group {
      margin-top: var(--qf-4);
    }
    /* Their words are too long to stand side by side. */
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
  /** Not known while one answer is no and the other is missing. */
  protected readonly qualified = computed(() => {
    const answers = [this.fields().paying, this.fields().switch];
    if (answers.includes(true)) return true;
    return answers.includes(undefined) ? null : false;
  });
  protected readonly submitting = signal(false);
  protected readonly joined = signal(false);
  protected readonly problem = signal('');

  protected InputSet(answer: boolean, name: 'paying' | 'switch'): void {
    // Who pays that way already isn't asked the second question.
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
    if (this.submitting()) return;
    this.submitting.set(true);
    this.problem.set('');
    try {
      accepted(await API.fetchV2({ action: 'payments/JoinCashAdvanceWaitlist', retry: 2, events: false }));
      this.joined.set(true);
    } catch (failure) {
      if (!(failure instanceof HttpFailure)) throw failure;
      this.problem.set(failure.message);
    } finally {
      this.submitting.set(false);
    }
  }
}
