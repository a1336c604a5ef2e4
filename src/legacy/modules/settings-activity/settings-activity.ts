/*
 * Shows the account's sign-ins together with a card that holds the password link and the two-step
 * switch. The card is open from the start if the address carries a `suspicious` query parameter;
 * otherwise the button below the list opens it. Once open it stays open, since nothing sets
 * `show_options` back to false. The switch and its phone number take their values from the page's
 * `data()`.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { ActivatedRoute, RouterLink } from '@angular/router';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import { ngFocus } from '../../../shared/directives/focus';
import { Icon } from '../../../shared/display/icon';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { plain } from '../../../shared/settings/plain';
import { type Security, SecurityGuard } from '../../../shared/settings/security-guard';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { SignInList } from '../../../shared/settings/sign-in-list';
import { TwoStepSwitch } from '../../../shared/settings/two-step-switch';

/** Lists the latest sign-ins to the account, and what to do if one was by somebody else. */
@Component({
  selector: 'settings-activity',
  imports: [Icon, MatButton, ngFocus, RouterLink, SettingsHead, SignInList, TwoStepSwitch],
  template: `
    <settings-head title="Login Activity" />
    <div class="qf-main">
      @if (suspicious) {
        <p class="qf-banner warn" role="status">Look for a sign-in that wasn't you, and secure your account.</p>
      }
      @if (show_options()) {
        <section class="qf-card">
          <div class="qf-card-head"><h2 [focus-when]="!suspicious">Secure Your Account</h2></div>
          <a routerLink="/settings/login" [queryParams]="{ change: 'password' }">
            <span class="qf-name">Change Password</span>
            <qf-icon [src]="next" />
          </a>
          <two-step-switch [(on)]="has_2factor" [number]="phone()" />
        </section>
      }
      <section class="qf-card">
        <div class="qf-card-head"><h2>Recent Sign-Ins</h2></div>
        <sign-in-list />
        @if (!show_options()) {
          <button matButton="tonal" type="button" (click)="ShowOptions()">That wasn't me</button>
        }
      </section>
    </div>
  `,
  styles: `
    .qf-main {
      gap: var(--qf-3);
    }
    p {
      margin: 0;
    }
    a {
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: var(--qf-touch);
      margin-bottom: var(--qf-2);
      color: inherit;
      text-decoration: none;
    }
    qf-icon {
      width: 20px;
      height: 20px;
      color: var(--qf-muted);
    }
    button {
      width: 100%;
      margin-top: 12px;
    }
  `,
})
export class SettingsActivity extends VelmoraPage<Security> {
  /**
   * The template reaches only members of the class, so the imported icon has to be a field.
   */
  protected readonly next = next;
  /** The member comes from a warning about a suspicious sign-in. */
  protected readonly suspicious = 'suspicious' in inject(ActivatedRoute).snapshot.queryParams;
  /**
   * Has to stand after `suspicious`, because fields are initialized in order. The parameter counts
   * by its presence alone: `?suspicious=false` opens the card too.
   */
  protected readonly show_options = signal(this.suspicious);
  /**
   * Writable, so the two-way binding of the switch can change it. When `data()` changes, the value
   * is taken from there again and replaces what the switch had set.
   */
  protected readonly has_2factor = linkedSignal(() => this.data().notifications.twoFactorAuthentication);
  protected readonly phone = computed(() => plain(this.data().profile.phoneNumber));

  /**
   * The button that calls this goes away with the change. `suspicious` is false in that case, so
   * `focus-when` is true on the heading of the card that appears.
   */
  protected ShowOptions(): void {
    this.show_options.set(true);
  }
}

export const RoutePageModule = pageRoutes(SettingsActivity, SecurityGuard);
