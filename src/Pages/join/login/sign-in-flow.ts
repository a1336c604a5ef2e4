import { Service } from '@angular/core';
import type { LoginReply } from '../../../../contract/session.ts';
import { addressKind } from '../../../shared/core/address-kind';
import { appState } from '../../../shared/core/app-state';
import { events } from '../../../shared/core/events';
import { addressOf, inAppPath, navigateTo } from '../../../shared/core/navigate';
import { AppData } from '../../../shared/http/app-data';
import { planOf, type SignInQuery } from './sign-in-query';
import {
  AfterRegistration,
  beginJoining,
  HandleLoginData,
  HandleUserDropOff,
  IsFullUserLogin,
  PopulateScreensData,
  SendLoginPremiumUserPixel,
} from '../../../shared/join/join-module';
import { getSignOn, getUserHomepage, isLightEnhanced, lastMember } from '../../../shared/session/user-session';
import { decoded, objectSerialize } from '../../../shared/util/query-text';

/** Everything between the answer to a sign-in and the member's first page. All sign-in forms share it. */
@Service()
export class SignInFlow {
  private _query: SignInQuery = {};
  /** The member who was signed in when the session ended. Only that member returns to the same page. */
  private _before?: string;

  constructor() {
    events.subscribe('$login:success', (reply) => void (reply && this._Enter(reply)));
    events.subscribe('$app:redirect', ({ reg_screen, url }) => {
      if (reg_screen === 'emailverify') void this._VerifyEmail();
      else if (reg_screen) HandleUserDropOff('join', reg_screen);
      else if (url) navigateTo(url, { method: 'replace' });
    });
  }

  /** Called by the visible form with the parameters of its address. */
  Begin(query: SignInQuery): void {
    this._query = query;
    this._before = lastMember();
  }

  /** Sends a new code to members who left before entering the first one. */
  private async _VerifyEmail(): Promise<void> {
    const { ProfileFetch } = await import('../../../shared/data/profile-data');
    const { email } = await ProfileFetch();
    navigateTo('/join/emailverify', { method: 'replace', state: { transition: 'fwd', email, resend: true } });
  }

  private async _Enter(reply: LoginReply): Promise<void> {
    const same = !this._before || this._before === reply.signon.id;
    HandleLoginData(reply);
    AppData.clearGroup('join:/loginverify');
    beginJoining({
      // Members whose session ended during their sign-up go on with it.
      ...(this._before && AppData.group('join-data')),
      from_login: true,
      from_prequal: this._query.from === 'loan-request' && IsFullUserLogin(reply),
    });
    if (!this._query.back_to) for (const key of ['apiAlertToken', 'apiConfirmKey'] as const) AppData.clearKey(key);
    SendLoginPremiumUserPixel(reply);
    await PopulateScreensData(reply.formdata);
    this._AfterLogin(reply, same, await this._PlanPage());
    events.emit('header:reload', true);
  }

  /** Where members go on who chose a plan before they signed in. Those who have one see what they can change to. */
  private async _PlanPage(): Promise<string | undefined> {
    const plan = planOf(this._query);
    if (!plan) return undefined;
    const { ownPlanKey } = await import('../../../shared/plans/plan-names');
    if (ownPlanKey(getSignOn()) !== 'basic') return '/upgrade';
    return addressOf`/settings/buy?plantype=${plan}&upgview_id=${this._query.upgview_id ?? ''}`;
  }

  private _AfterLogin(reply: LoginReply, same: boolean, plan_page?: string): void {
    const { reg_screen } = reply;
    if (reg_screen && plan_page) AfterRegistration(plan_page);
    events.emit('$app:redirect', reg_screen ? { reg_screen } : { url: this._FirstPage(reply, same, plan_page) });
  }

  private _FirstPage(reply: LoginReply, same: boolean, plan_page?: string): string {
    const { nt_redirect_to, redirect_to } = this._query;
    const is_full = IsFullUserLogin(reply);
    const wanted = [
      ...(same ? [returnAddress(nt_redirect_to), returnAddress(redirect_to)] : []),
      // They have asked for a loan before they signed in.
      this._query.from === 'loan-request' && is_full && '/marketplace/loan-consent',
      tasksAddress(this._query),
      plan_page,
      same && appState.set_aside(),
      inAppPath(reply.landing),
      inAppPath(getUserHomepage(is_full, false, isLightEnhanced())),
    ];
    return wanted.find((address) => address && addressKind(address) === 'page') || '/settings';
  }
}

/** The address to return to. Some callers encode it twice. */
export function returnAddress(address = ''): string | null {
  return inAppPath(address.startsWith('/') ? address : decoded(address));
}

/** The time of the email tells the page whether some of its tasks were already answered. */
function tasksAddress({ back_to, threshold }: SignInQuery): string | undefined {
  if (back_to === 'tasks') return '/tasks';
  return back_to === 'remaining-tasks' ? `/tasks?${objectSerialize({ remaining: 1, threshold })}` : undefined;
}
