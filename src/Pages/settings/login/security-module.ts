/*
 * Shows the recent sign-ins together with the controls that protect the account. The guard adds
 * the sign-in records to what its parent class loads, and the page reads all of it through
 * `data()`. Signals choose what is visible: a block notice goes before the password form, and the
 * form goes before the normal cards. The protections are a single template, placed above the list
 * for members who come from a warning and below it for the others.
 */
import { NgTemplateOutlet } from '@angular/common';
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import type { SignInRecord } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { orNothing } from '../../../shared/data/or-nothing';
import { ngFocus } from '../../../shared/directives/focus';
import { pageParts } from '../../../shared/forms/page-parts';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { BlockedNotice } from '../../../shared/settings/blocked-notice';
import { PasswordForm } from '../../../shared/settings/password-form';
import { decrypted } from '../../../shared/settings/decrypted';
import { TwoStepSwitch } from '../../../shared/settings/two-step-switch';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { type Security, SecurityGuard } from './security-guard';
import { SignInList } from './sign-in-list';

interface Activity extends Security {
  /**
   * Null if there was no answer or it had no events, which the list shows as an error with a retry
   * button. An empty array means that there were no sign-ins.
   */
  sign_ins: SignInRecord[] | null;
}

class ActivityGuard extends SecurityGuard {
  override async onEnter(): Promise<Activity> {
    // Started before the parent's requests are awaited, so that all of them run at the same time.
    const asked = API.fetch({ data: { action: 'get_sign_in_device' }, retry: 1, events: false }).then(accepted);
    // Only the sign-ins go through `orNothing`: the page can do without them, but a failure of the
    // parent's requests still fails the load.
    const [security, sign_ins] = await Promise.all([super.onEnter(), orNothing(asked)]);
    return { ...security, sign_ins: sign_ins?.events ?? null };
  }
}

/** Recent sign-ins, and the first steps if one of them wasn't the member's. */
@Component({
  selector: 'settings-security',
  imports: [BlockedNotice, NgTemplateOutlet, ngFocus, pageParts, PasswordForm, SettingsHead, SignInList, TwoStepSwitch],
  template: `
    <settings-head title="Login Activity" to="Login & Security" address="/settings/login" />
    <div class="qf-main">
      @if (ip_block()) {
        <blocked-notice />
      } @else if (edit_pass()) {
        <section class="qf-card">
          <div class="qf-card-head"><h2 focus-when>Change Password</h2></div>
          <password-form
            [email]="data().profile.email"
            (updated)="edit_pass.set(false); password_updated.set(true)"
            (cancelled)="edit_pass.set(false)"
            (blocked)="ip_block.set(true)"
          />
        </section>
      } @else {
        @if (password_updated()) {
          <p class="qf-banner" role="status">Your password has been updated</p>
        } @else if (suspicious) {
          <p class="qf-banner warn" role="status">Look for a sign-in that wasn't you, and secure your account.</p>
        }
        @if (suspicious) {
          <ng-container [ngTemplateOutlet]="protections" />
        }
        <section class="qf-card">
          <div class="qf-card-head"><h2>Recent Sign-Ins</h2></div>
          <sign-in-list [records]="data().sign_ins" (retry)="DataRetry()" />
          <a class="qf-button tonal secure" routerLink="/settings/sign-in-activity">Something looks wrong</a>
        </section>
        @if (!suspicious) {
          <ng-container [ngTemplateOutlet]="protections" />
        }
      }
    </div>
    <ng-template #protections>
      <section class="qf-card">
        @if (suspicious) {
          <div class="qf-card-head"><h2>Secure Your Account</h2></div>
        }
        <two-step-switch [(on)]="stepTwo" [number]="phone()" />
        <button class="qf-link" type="button" (click)="edit_pass.set(true); password_updated.set(false)">
          Change Password
        </button>
      </section>
    </ng-template>
  `,
  styles: `
    .qf-main {
      gap: var(--qf-3);
    }
    p {
      margin: 0;
    }
    .secure {
      width: 100%;
      margin-top: 12px;
    }
    .qf-link {
      margin-top: 20px;
    }
  `,
})
export class SettingsSecurity extends VelmoraPage<Activity> {
  /** The member comes from a warning about a sign-in, so what protects the account is shown first. */
  protected readonly suspicious = 'suspicious' in inject(ActivatedRoute).snapshot.queryParams;
  /**
   * Shows the password form instead of the cards. The button that opens it also clears
   * `password_updated`, so that an earlier success message doesn't come back if the member then
   * cancels.
   */
  protected readonly edit_pass = signal(false);
  protected readonly password_updated = signal(false);
  /**
   * Set when the password form reports a block. Nothing here resets it, so the notice stays for as
   * long as this component lives.
   */
  protected readonly ip_block = signal(false);
  /**
   * Writable, because the switch is bound to it both ways. It starts with the loaded setting and
   * takes the loaded value again when `data()` changes, which replaces what the switch has set.
   */
  protected readonly stepTwo = linkedSignal(() => this.data().notifications.twoFactorAuthentication);
  protected readonly phone = computed(() => decrypted(this.data().profile.phoneNumber));
}

export const RoutePageModule = pageRoutes(SettingsSecurity, ActivityGuard);
