/*
 * Lists the steps that a member should take if somebody else may have signed in. Each step is a
 * link to the login settings that carries its `change` value as a query parameter, so nothing is
 * changed on this page itself. The steps are computed from the settings that the guard has loaded,
 * and a button below them leads to the dashboard.
 */
import { Component, computed } from '@angular/core';
import next from '@phosphor-icons/core/regular/caret-right.svg';
import mail from '@phosphor-icons/core/regular/envelope-simple.svg';
import key from '@phosphor-icons/core/regular/password.svg';
import shield from '@phosphor-icons/core/regular/shield-check.svg';
import { navigateTo } from '../../../shared/core/navigate';
import { pageParts } from '../../../shared/forms/page-parts';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { SettingsHead } from '../../../shared/settings/settings-head';
import { type Security, SecurityGuard } from './security-guard';

/** What members should do if somebody else may have signed in. */
@Component({
  selector: 'settings-sign-in-activity',
  imports: [pageParts, SettingsHead],
  template: `
    <settings-head title="Let's beef up your security." to="Login Activity" address="/settings/security" />
    <div class="qf-main narrow">
      <p>We recommend that you go through the following steps to make sure no one has access to your account.</p>
      <ol class="qf-card qf-rows">
        @for (step of steps(); track step.change) {
          <li>
            <a class="qf-row" routerLink="/settings/login" [queryParams]="{ change: step.change }">
              <qf-icon [src]="step.icon" />
              <span class="qf-row-main">
                <span class="qf-name">{{ step.title }}</span>
                <span class="qf-support qf-muted">{{ step.text }}</span>
              </span>
              <qf-icon class="next" [src]="next" />
            </a>
          </li>
        }
      </ol>
      <button class="qf-button" type="button" (click)="GoToDashboard()">Go to Dashboard</button>
    </div>
  `,
  styles: `
    p {
      margin: 0 4px;
    }
    ol {
      margin: 0;
      list-style: none;
    }
    li + li {
      border-top: 1px solid var(--qf-line);
    }
    a {
      color: inherit;
      text-decoration: none;
    }
    qf-icon {
      flex: none;
      margin: 0 8px;
      color: var(--qf-muted);
    }
    .next {
      width: 20px;
      height: 20px;
      margin: 0;
    }
    .qf-row-main > span {
      white-space: normal;
    }
  `,
})
export class SettingsSignInActivity extends VelmoraPage<Security> {
  /**
   * Templates can only read members of their class, so the imported icon has to become one.
   */
  protected readonly next = next;
  /**
   * `change` is the track key of the loop as well as the query parameter of the link, so the
   * values must differ from each other, and a new value also changes the link. If 2-Step
   * Verification is off, the steps are `password`, `2factor` and `emails`; if it is on, the spread
   * adds an empty array and only `password` and `emails` remain.
   */
  protected readonly steps = computed(() => [
    {
      change: 'password',
      icon: key,
      title: 'Change your password',
      text: 'Choose one that you don’t use anywhere else.',
    },
    ...(this.data().notifications.twoFactorAuthentication
      ? []
      : [
          {
            change: '2factor',
            icon: shield,
            title: 'Turn on 2-Step Verification',
            text: 'Then a password alone isn’t enough to sign in.',
          },
        ]),
    { change: 'emails', icon: mail, title: 'Look at your email addresses', text: 'All of them should be yours.' },
  ]);

  protected GoToDashboard(): void {
    navigateTo('/dashboard');
  }
}

/**
 * The parent guard is enough here, as the steps depend on the notification settings but not on the
 * sign-in records.
 */
export const RoutePageModule = pageRoutes(SettingsSignInActivity, SecurityGuard);
