import { Service } from '@angular/core';
import type { LoginReply } from '../../../../contract/session.ts';
import { addressKind } from '../../../shared/core/address-kind';
import { events } from '../../../shared/core/events';
import { addressOf, inAppPath, navigateTo } from '../../../shared/core/navigate';
import { AppData } from '../../../shared/http/app-data';
import {
  HandleLoginData,
  HandleUserDropOff,
  IsFullUserLogin,
  PopulateScreensData,
  SendLoginPremiumUserPixel,
} from '../../../shared/join/join-module';
import { getSignOn, getUserHomepage, isLightEnhanced } from '../../../shared/session/user-session';

/** What the address of a sign-in page says about where the visitor came from, and goes next. */
export type SignInQuery = Partial<
  Record<
    | 'nt_redirect_to'
    | 'redirect_to'
    | 'plan'
    | 'plantype'
    | 'upgview_id'
    | 'back_to'
    | 'threshold'
    | 'email_type'
    | 'key'
    | 'content_type'
    | 'from'
    | 'session_expire',
    string
  >
>;

/** From the login reply to the member's first page: the same for every panel that signs somebody in. */
@Service()
export class SignInFlow {
  private _query: SignInQuery = {};
  /** Who was signed in when the session ended: only they find their page again. */
  private _before?: string;

  constructor() {
    events.subscribe('$login:success', (reply) => void (reply && this._Enter(reply)));
    events.subscribe('$app:redirect', ({ reg_screen, url }) => {
      if (reg_screen) HandleUserDropOff('join', reg_screen);
      else if (url) navigateTo(url, { method: 'replace' });
    });
  }

  /** The panel that is open gives its context. */
  Begin(query: SignInQuery): void {
    this._query = query;
    this._before = getSignOn()?.id;
  }

  private async _Enter(reply: LoginReply): Promise<void> {
    const same = !this._before || this._before === reply.signon.id;
    HandleLoginData(reply);
    if (!this._query.back_to) for (const key of ['apiAlertToken', 'apiConfirmKey'] as const) AppData.clearKey(key);
    SendLoginPremiumUserPixel(reply);
    await PopulateScreensData(reply.formdata);
    this._AfterLogin(reply, same);
    events.emit('header:reload', true);
  }

  private _AfterLogin(reply: LoginReply, same: boolean): void {
    const { reg_screen } = reply;
    events.emit('$app:redirect', reg_screen ? { reg_screen } : { url: this._FirstPage(reply, same) });
  }

  private _FirstPage(reply: LoginReply, same: boolean): string {
    const { nt_redirect_to, redirect_to, plan, plantype, upgview_id = '' } = this._query;
    const is_full = IsFullUserLogin(reply);
    const wanted = [
      ...(same ? [returnAddress(nt_redirect_to), returnAddress(redirect_to)] : []),
      tasksAddress(this._query),
      (plan ?? plantype) && addressOf`/settings/buy?plantype=${plan ?? plantype ?? ''}&upgview_id=${upgview_id}`,
      inAppPath(reply.landing),
      inAppPath(getUserHomepage(is_full, false, isLightEnhanced())),
    ];
    return wanted.find((address) => address && addressKind(address) === 'page') || '/settings';
  }
}

/** Some senders encode it once more. */
function returnAddress(address = ''): string | null {
  return inAppPath(address.startsWith('/') ? address : decodeURIComponent(address));
}

function tasksAddress({ back_to }: SignInQuery): string | undefined {
  if (back_to === 'tasks') return '/tasks';
  return back_to === 'remaining-tasks' ? '/tasks?remaining=1' : undefined;
}
