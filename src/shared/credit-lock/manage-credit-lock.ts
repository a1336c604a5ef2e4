import { Component, computed, inject, signal } from '@angular/core';
import type { Feature } from '../../../contract/plan-features.ts';
import { HttpFailure } from '../api/api';
import { events } from '../core/events';
import { navigateTo } from '../core/navigate';
import { planKey } from '../plans/plan-names';
import { dialogHost } from '../overlay/modal-dialog';
import { Toast } from '../overlay/toast';
import type { AdPixelViewDirective } from '../pixels/ad-pixel-view';
import { openUpsell } from '../premium/open-upsell';
import { getSignOn, hasSession, isOnOwnAccount } from '../session/user-session';
import { creditLock, currentLock, isFrozen, loadCreditLock } from './credit-lock';
import type { LockQuestion } from './credit-lock-ov';

/** The member must answer with a button: a tap outside doesn't close the dialog, and there is no cross. */
const only_buttons = { withclose: false };

/**
 * Locks and unlocks the credit report, on any page that contains this component.
 *
 *     <div (click)="lock.OnClickDataLink($event)">… alerts, whose texts may link to the lock …</div>
 *     <manage-credit-lock #lock />
 */
@Component({ selector: 'manage-credit-lock', template: '' })
export class ManageCreditLock {
  readonly credit_is_lock = computed(() => creditLock() === 'locked');
  readonly credit_is_frozen = computed(() => isFrozen(creditLock()));
  readonly plan = computed(() => planKey(getSignOn()));
  /** The status of the lock is being loaded. */
  readonly loading = signal(false);

  private readonly _dialog = dialogHost();
  private readonly _toast = inject(Toast);

  /** Opens the lock if the tap was on its link, which texts of alerts can contain. Ignores all other taps. */
  OnClickDataLink({ target }: Event): void {
    if ((target as HTMLElement).dataset['link'] === 'SHOW_CREDIT_LOCK_STATUS') void this.lockUnlockToggle();
  }

  async OpenTransunionCreditReportOv(): Promise<void> {
    if (this.loading() || !(await this._Known())) return;
    const { TransunionCreditReportOv } = await import('./transunion-credit-report-ov');
    const toggles = await this._dialog.Ask(TransunionCreditReportOv, {
      is_lock: this.credit_is_lock(),
      is_frozen: this.credit_is_frozen(),
      plan: this.plan(),
      lockUnlockToggle: () => void this._dialog.Close(true),
    });
    if (toggles) await this.lockUnlockToggle();
  }

  async lockUnlockToggle(): Promise<void> {
    if (this.loading()) return;
    // Members can come here from an email without being signed in.
    if (!hasSession()) return navigateTo('/join/login?session_expire=1&redirect_to=%2Fidentity-protection');
    if (!isOnOwnAccount())
      return events.emit('$app:error', {
        title: 'Credit Lock',
        content: 'Only the owner of this account can lock or unlock the credit report.',
        btnText: 'Got it',
      });
    if (this.plan() === 'basic') return this.showPremiumOverlay('credit-lock');
    if (!(await this._Known())) return;
    if (this.credit_is_frozen()) return this._SayFrozen();
    const { CreditLockOv } = await import('./credit-lock-ov');
    const question: LockQuestion = {
      type: this.credit_is_lock() ? 'unlock' : 'lock',
      onDone: (text) => void this._toast.Show(text),
    };
    this._dialog.Open(CreditLockOv, question, only_buttons);
  }

  showPremiumOverlay(feature: Feature = 'dark-web-monitoring', ad?: AdPixelViewDirective): Promise<void> {
    return openUpsell(this._dialog, feature, { ad });
  }

  /** Loads the status if it isn't known yet. The report must never be locked or unlocked based on a guess. */
  private async _Known(): Promise<boolean> {
    if (currentLock()) return true;
    this.loading.set(true);
    try {
      await loadCreditLock();
      return true;
    } catch (failure) {
      this._Failed(failure);
      return false;
    } finally {
      this.loading.set(false);
    }
  }

  private _Failed(failure: unknown): void {
    if (!(failure instanceof HttpFailure)) throw failure;
    void this._toast.Show(failure.message);
  }

  private async _SayFrozen(): Promise<void> {
    const { ReportFrozenOv } = await import('./report-frozen-ov');
    this._dialog.Open(ReportFrozenOv, {}, only_buttons);
  }
}
