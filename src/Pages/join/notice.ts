import { Location } from '@angular/common';
import { Component, computed, inject } from '@angular/core';
import { Router } from '@angular/router';
import { navigateTo } from '../../shared/core/navigate';
import { ProfileFetch } from '../../shared/data/profile-data';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { pageParts } from '../../shared/forms/page-parts';
import { pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { getSignOn, hasSession } from '../../shared/session/user-session';
import { IncorrectPageBase } from './incorrect-page-base';
import { openedWith } from './join-page';
import { JoinScreen } from './join-screen';
import { type NoticeDeed, noticeFor } from './notices';
import { ownPlanKey } from '../../shared/plans/plan-names';

/** Notices that hold only for some days. */
const passing = [
  'incorrect',
  'too_many_registration_attempts',
  'too_many_authentication_tries',
  'tu_technical_difficulty',
  'no_vantage_score',
];

/** Loads for how many more days the notice holds. Once it is over, the sign-up goes on. */
class NoticeGuard extends RouteGuard<number | null> {
  override readonly access = 'any';

  async onEnter(): Promise<number | null> {
    const { type } = openedWith(inject(Router), inject(Location)) as { type?: string };
    if (!type) redirectTo('/join');
    if (!passing.includes(type) || !hasSession()) return null;
    return (await ProfileFetch(true)).daysToWait || redirectTo('/join');
  }
}

/** Explains why joining or signing in can't continue as usual, and offers the one step that makes sense. */
@Component({
  selector: 'notice-page',
  imports: [JoinScreen, pageParts, TouchGestures],
  templateUrl: 'notice.html',
  styles: `
    p {
      margin: 0;
    }
  `,
})
export class NoticePage extends IncorrectPageBase<number | null> {
  protected readonly isLoggedIn = hasSession();
  protected readonly notice = computed(() =>
    noticeFor(this._type, {
      // The notice about too many tries speaks of the past.
      days: this._type === 'too_many_authentication_tries' ? undefined : (this.data() ?? undefined),
      repull_fail_id: this.state['repull_fail_id'] as string | undefined,
      ofac_url: this.state['ofac_url'] as string | undefined,
      // Members who are stopped during a payment already have an account.
      member: this._type === 'ofac' ? this.state['ofac_origin'] === 'PAYMENTS' || getSignOn()?.full : this.isLoggedIn,
      premium: ownPlanKey(getSignOn()) !== 'basic',
    }),
  );
  /** Nobody gets stuck here: a notice without a button of its own leads back to the app, and out of the account. */
  protected readonly btn_text = computed(() => (this.notice().button ? '' : 'Back to Quillfin'));
  protected readonly with_logout = computed(() => {
    const { button, link, with_logout } = this.notice();
    return button ? with_logout && !this.isWeb : this.isLoggedIn && link?.run !== 'LogOut';
  });
  /** Whoever is asked to finish signing up can also do that later. */
  protected readonly with_back = computed(() => this.notice().button?.run === 'ResumeScreen');
  protected override heading =
    noticeFor(this._type, {}).heading ?? (this._type === 'welcomeback' ? 'Almost a member' : 'Please note');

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
    navigateTo('/join', { method: 'replace' });
  }

  RetryPersona(): void {
    void this._NextScreen('verify-identity', { replaceUrl: true, state: { retry: true } });
  }

  private get _type(): string {
    return (this.state['type'] as string | undefined) ?? '';
  }
}

export const RoutePageModule = pageRoutes(NoticePage, NoticeGuard);
