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

const home = [
  'no_vantage_score',
  'tu_technical_difficulty',
  'tu_error',
  'request_running',
  'requested_score_suppressed',
];

/** Why joining, or signing in, can't go on as usual, and the one way forward that fits. */
@Component({
  selector: 'notice-page',
  imports: [CleanHTML, JoinScreen, MatButton, TouchGestures],
  templateUrl: 'notice.html',
  styleUrl: 'address.scss',
})
export class NoticePage extends IncorrectPageBase {
  protected readonly isLoggedIn = hasSession();
  protected readonly notice = noticeFor(this._Type(), {
    days: this.state['days'] as number | undefined,
    repull_fail_id: this.state['repull_fail_id'] as string | undefined,
    ofac_url: this.state['ofac_url'] as string | undefined,
    // Who was matched while paying has had an account for long.
    member: this._Type() === 'ofac' ? this.state['ofac_origin'] === 'PAYMENTS' || getSignOn()?.full : this.isLoggedIn,
    premium: ownPlanKey(getSignOn()) !== 'basic',
  });
  protected readonly btn_text = home.includes(this._Type()) ? 'Back to Quillfin' : '';
  protected override heading =
    this.notice.heading ?? (this._Type() === 'welcomeback' ? 'Almost a member' : 'Please note');

  constructor() {
    super({});
  }

  protected Run(deed: NoticeDeed): void {
    if (!this.submitting()) this[deed]();
  }

  /** Goes on where signing up was left. */
  ResumeScreen(): void {
    void this._NextScreen(this.state.next ?? 'name', { replaceUrl: true });
  }

  /** A new account, for who can't get into the old one. */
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
