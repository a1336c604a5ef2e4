/*
 * Asks for the member's plans as soon as it opens, and again with each press of "Check again"; it
 * doesn't repeat the request by itself. When the active plan is the one just bought, it updates
 * the user details and offers "Done", which emits `onDone`. Any other answer leaves the member on
 * the waiting text.
 */
import { Component, input, type OnInit, output, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { Cookies } from '../core/cookies';
import { ClearUpgradePlan, GetAvailablePlans } from '../data/account-data';
import type { SoldPlan } from '../data/plan-prices';
import { setUserDetails } from '../session/user-session';

/** After a purchase: waits until the service knows the new plan, and then the rest of the app does too. */
@Component({
  selector: 'enrollment-intercept',
  imports: [MatButton],
  template: `
    <p role="status">{{ texts[state()] }}</p>
    @switch (state()) {
      @case ('done') {
        <button matButton="filled" type="button" (click)="onDone.emit()">Done</button>
      }
      @default {
        <button
          matButton="filled"
          type="button"
          [class.loadactive]="state() === 'activating'"
          [attr.aria-busy]="state() === 'activating'"
          (click)="Activate()"
        >
          Check again
        </button>
      }
    }
  `,
  styles: `
    :host {
      display: grid;
      gap: var(--qf-5);
    }
    p {
      margin: 0;
      text-align: center;
    }
  `,
})
export class EnrollmentIntercept implements OnInit {
  readonly plan_type = input.required<SoldPlan>();
  readonly from_signup = input(false);
  readonly onDone = output();

  protected readonly state = signal<'activating' | 'waiting' | 'done'>('activating');
  protected readonly texts = {
    activating: 'Your payment went through. We are activating your features.',
    waiting: 'Your payment went through. Activating your features takes a little longer.',
    done: 'All your features are active.',
  };

  ngOnInit(): void {
    void this.Activate();
  }

  protected async Activate(): Promise<void> {
    this.state.set('activating');
    // Must come before the request, so that a plan stored before the purchase isn't taken for the
    // new one.
    ClearUpgradePlan();
    // A failed request becomes null and ends in `waiting`, where the member can try again. Without
    // the catch, the state would stay at `activating`.
    const plans = await GetAvailablePlans().catch(() => null);
    // The names must be equal: a member who bought `QUILLFIN_PREMIUM_PLUS` but is still reported
    // with `QUILLFIN_PREMIUM` keeps waiting.
    const active = plans && !plans.error && plans.activeProduct?.productName === this.plan_type();
    if (active) {
      Cookies.remove('cy_promo_plan');
      setUserDetails({ enhanced: true, userPlan: this.plan_type() });
    }
    this.state.set(active ? 'done' : 'waiting');
  }
}
