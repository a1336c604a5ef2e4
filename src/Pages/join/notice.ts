import { Component } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { CleanHTML } from '../../shared/directives/clean-html';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { getSignOn, hasSession } from '../../shared/session/user-session';
import { IncorrectPageBase } from './incorrect-page-base';
import { visitorScreen } from './join-page';
import { JoinScreen } from './join-screen';
import { type NoticeDeed, noticeFor } from './notices';
import { ownPlanKey } from '../../shared/plans/plan-names';

/** Explains why joining or signing in can't continue as usual, and offers the one step that makes sense. */
@Component({
  selector: 'notice-page',
  imports: [CleanHTML, JoinScreen, MatButton, TouchGestures],
  templateUrl: 'notice.html',
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class NoticePage extends IncorrectPageBase {
  protected readonly isLoggedIn = hasSession();
  protected readonly notice = noticeFor(this._Type(), {
    days: this.state['days'] as number | undefined,
    repull_fail_id: this.state['repull_fail_id'] as string | undefined,
    ofac_url: this.state['ofac_url'] as string | undefined,
    // Members who are stopped during a payment already have an account.
    member: this._Type() === 'ofac' ? this.state['ofac_origin'] === 'PAYMENTS' || getSignOn()?.full : this.isLoggedIn,
    premium: ownPlanKey(getSignOn()) !== 'basic',
  });
  /** Nobody gets stuck here: a notice without a button of its own leads back to the app, and out of the account. */
  protected readonly btn_text = this.notice.button ? '' : 'Back to Quillfin';
  protected readonly with_logout = this.notice.button
    ? this.notice.with_logout && !this.isWeb
    : this.isLoggedIn && this.notice.link?.run !== 'LogOut';
  protected override heading =
    this.notice.heading ?? (this._Type() === 'welcomeback' ? 'Almost a member' : 'Please note');

  constructor() {
    super({});
  }

  protected Run(deed: NoticeDeed): void {
    if (!this.submitting()) this[deed]();
  }

  /** Continues signing up where it was interrupted. */
  ResumeScreen(): void {
    void this._NextScreen(this.state.next ?? 'name', { replaceUrl: true });
  }

  /** Starts a new account for members who can't get into the old one. */
  Register(): void {
    void this._NextScreen('', { replaceUrl: true });
  }

  RetryPersona(): void {
    void this._NextScreen('verify-identity', { replaceUrl: true, state: { retry: true } });
  }

  private _Type(): string {
    return (this.state['type'] as string | undefined) ?? '';
  }
}

export const RoutePageModule = visitorScreen(NoticePage, ({ type }) => Boolean(type));
