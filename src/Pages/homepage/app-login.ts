import { Location, NgComponentOutlet } from '@angular/common';
import {
  afterRenderEffect,
  Component,
  computed,
  effect,
  type ElementRef,
  inject,
  input,
  linkedSignal,
  type OnInit,
  signal,
  type Type,
  viewChild,
} from '@angular/core';
import { Router } from '@angular/router';
import type { LoginData } from '../../../contract/session.ts';
import { addressKind } from '../../shared/core/address-kind';
import { events } from '../../shared/core/events';
import { pathOf } from '../../shared/core/navigate';
import { importModule } from '../../shared/core/page-modules';
import { InkFrame } from '../../shared/display/ink-frame';
import { pageParts } from '../../shared/forms/page-parts';
import { AppData } from '../../shared/http/app-data';
import { AfterRegistration, ParseTestQueries, RegistrationStatusToScreen } from '../../shared/join/join-module';
import { Recaptcha } from '../../shared/outside/recaptcha';
import { type Address, pageRoutes, redirectTo, redirectToShared, RouteGuard } from '../../shared/page/route-guard';
import { getSignOn, hasSession, isFullUser, isLightEnhanced, isOnOwnAccount } from '../../shared/session/user-session';
import { whenQuiet } from '../../shared/util/when-quiet';
import { lastSignIn } from '../../native/lock/last-sign-in';
import { isQuestion, LoginBase } from '../join/login/login-base';
import { returnAddress, SignInFlow } from '../join/login/sign-in-flow';
import { formOf, type SignInQuery } from '../join/login/sign-in-query';

const loadSignUp = () => import('../join/login/sign-up-form');

/** The phone can't know which of the two is no longer right. */
const changed = 'Your email or password has changed. Log in with the new one.';

interface SignInStart {
  query: SignInQuery;
  form: 'login' | 'signup';
  /** Nobody has signed in on this device yet. */
  is_new?: boolean;
  /** How the last member on this phone can sign in without their password. */
  quick?: 'bio' | 'pin' | null;
}

class SignInGuard extends RouteGuard<SignInStart> {
  override readonly access: 'any' | 'member' = 'any';

  async onEnter({ url, query }: Address): Promise<SignInStart> {
    // The member has signed in in another tab since, and reloads this page.
    if (hasSession() && query['session_expire'] === '1' && !inject(Router).navigated)
      redirectTo(returnAddress(query['nt_redirect_to']) ?? '/');
    return { query, form: formOf(pathOf(url), query), ...(await lastSignIn()) };
  }
}

/**
 * Signed-in visitors don't need the form: full members go to their start page, the others continue joining where they
 * left off, or see again why they can't continue.
 */
class JoinGuard extends SignInGuard {
  override async onEnter(address: Address): Promise<SignInStart> {
    if (!hasSession()) return super.onEnter(address);
    if (isFullUser()) redirectTo('/');
    // On a shared account, the profile says how far its owner has got.
    if (!isOnOwnAccount()) redirectToShared(address.url);
    const next = returnAddress(address.query['redirect_to']);
    if (next) AfterRegistration(next);
    const { ProfileFetch } = await import('../../shared/data/profile-data');
    // Members with a light account have no registration status. Upgrading it starts at the first screen.
    const { registrationStatus, email } = await ProfileFetch(true);
    const screen = RegistrationStatusToScreen(registrationStatus || 'name');
    const [, type] = screen?.split('::') ?? [];
    if (type) redirectTo('/join/notice', { type });
    if (screen === 'emailverify') redirectTo('/join/emailverify', { email, resend: true });
    // They have probably come for the invitation, and read first that they have to finish signing up.
    if (getSignOn()?.invited && !isLightEnhanced()) redirectTo('/join/notice', { type: 'invite', next: screen });
    return redirectTo(screen ? `/join/${screen}` : '/', { transition: 'fwd' });
  }
}

/** Contains the sign-in form and the sign-up form, and shows one of them. */
@Component({
  selector: 'login-panel',
  imports: [InkFrame, NgComponentOutlet, pageParts, Recaptcha],
  templateUrl: 'app-login.html',
  styleUrls: ['../join/login/forms.scss', 'app-login.scss'],
})
export class LoginPanel extends LoginBase implements OnInit {
  readonly start = input.required<SignInStart>();
  /** Called with the form that is now visible. */
  readonly switched = input<(form: 'login' | 'signup') => void>();

  protected readonly recovery_exists = addressKind('/join/lostpass') === 'page';
  protected readonly input_form = signal<'login' | 'signup'>('login');
  /** Loaded later, because most people who open this page sign in. */
  protected readonly sign_up = signal<Type<unknown> | null>(null);
  protected readonly sign_up_inputs = computed(() => ({
    query: this.start().query,
    login: (email: string): void => {
      if (email) this.input.update((typed) => ({ ...typed, email }));
      this.FormSwitch('login');
    },
  }));
  /** The way to sign in without the password comes first, until the member wants to use the password. */
  protected readonly quick = linkedSignal(() => this.start().quick ?? null);
  protected readonly quick_login = signal<Type<unknown> | null>(null);
  protected readonly quick_login_inputs = computed(() => ({
    way: this.quick() ?? 'pin',
    login: (email: string, password: string): Promise<void> => {
      this.input.update((typed) => ({ ...typed, email, password }));
      return this.Login();
    },
    give_up: (why: string): void => this.ByPassword(why),
  }));
  protected readonly isQuestion = isQuestion;
  /** Explains why the member was sent here from a page that needs a session. */
  protected readonly reason = computed(() => {
    if (this._was_refused) return changed;
    if (this.start().query.session_expire !== '1') return '';
    return getSignOn() ? 'Your session has ended. Log in to continue where you left off.' : 'Log in to see this page.';
  });

  private readonly _was_refused = AppData.getKey('saved_sign_in_refused');
  private readonly _flow = inject(SignInFlow);
  private readonly _location = inject(Location);
  private readonly _end = viewChild<ElementRef<HTMLElement>>('end');

  constructor() {
    super();
    AppData.clearKey('saved_sign_in_refused');
    events.emit('$page:vlm:tabs:mobnav', false);
    whenQuiet(loadSignUp);
    // A link that is opened while this form is shown changes where the member goes next.
    effect(() => this._flow.Begin(this.start().query));
    // Whatever is wrong is said at the end of the form, which the phone's keyboard or a small screen can hide.
    afterRenderEffect(() => {
      if (this.problem()) this._end()?.nativeElement.scrollIntoView({ block: 'nearest' });
    });
  }

  ngOnInit(): void {
    const { query, form } = this.start();
    ParseTestQueries(query);
    // Visitors who come back from the terms see the form that they left.
    this.FormSwitch((this._location.getState() as { form?: typeof form } | null)?.form ?? form);
    // Members who return from the page that asks for a code find the email address that they typed.
    const before = AppData.group('join:/loginverify');
    const { email_input: email = before?.email } = query;
    if (email)
      this.input.update(({ remember, ...typed }) => ({ ...typed, email, remember: before?.remember ?? remember }));
    if (this.quick()) void this._LoadQuickLogin();
  }

  private async _LoadQuickLogin(): Promise<void> {
    this.quick_login.set((await import('../join/login/quick-login')).QuickLogin);
  }

  /**
   * Falls back to the password. `why` says what is wrong with the quicker way; it is empty if the member chose this.
   */
  protected ByPassword(why: string): void {
    this.quick.set(null);
    this.input.update((typed) => ({ ...typed, password: '' }));
    this.problem.set(why);
  }

  protected Remember({ target }: Event): void {
    this.input.update((typed) => ({ ...typed, remember: (target as HTMLInputElement).checked }));
  }

  protected override _Refused(refusal: Parameters<LoginBase['_Refused']>[0]): void {
    if (this.quick() && refusal.message === 'invalid login') void this._ForgetSaved();
    else super._Refused(refusal);
  }

  private async _ForgetSaved(): Promise<void> {
    const { forgetPassword } = await import('../../native/app-auth');
    await forgetPassword();
    this.ByPassword(changed);
  }

  /** Does nothing while a form is being submitted. */
  FormSwitch(tab: 'login' | 'signup'): void {
    if (this.submitting()) return;
    this.input_form.set(tab);
    history.replaceState({ ...history.state, form: tab }, '');
    if (tab === 'signup') void this._LoadSignUp();
    this.switched()?.(tab);
  }

  private async _LoadSignUp(): Promise<void> {
    this.sign_up.set((await loadSignUp()).SignUpForm);
  }

  protected override _LoginExtras(): Partial<LoginData> {
    const { key, content_type, from } = this.start().query;
    return { key, content_type, from };
  }
}

/** The form for visitors of the screens for joining. */
@Component({
  selector: 'signup-login-panel',
  imports: [LoginPanel],
  template: '<login-panel [start]="data()" />',
})
export class SignupLoginPanel {
  readonly data = input.required<SignInStart>();
}

/** The page for members whose session is missing or has ended. */
@Component({ selector: 'app-login-panel', imports: [LoginPanel], template: '<login-panel [start]="data()" />' })
export class AppLoginPanel {
  readonly data = input.required<SignInStart>();
}

/** The sign-in on the home page of the phone app. The public part of the page loads after it. */
@Component({
  selector: 'home-page-login',
  imports: [LoginPanel, NgComponentOutlet],
  template: `
    <login-panel [start]="data()" [style.--qf-sheet]="sections() && '0px'" />
    <ng-container *ngComponentOutlet="sections(); inputs: { below_sign_in: true }" />
  `,
})
export class HomePageLogin {
  readonly data = input.required<SignInStart>();
  protected readonly sections = signal<Type<unknown> | null>(null);

  constructor() {
    const path = 'modules:/Pages/homepage/homepage-sections';
    whenQuiet(async () =>
      this.sections.set((await importModule<{ HomepageSections: Type<unknown> }>(path)).HomepageSections),
    );
  }
}

export const RoutePageModule = pageRoutes(AppLoginPanel, SignInGuard);
export const joinPageModule = pageRoutes(SignupLoginPanel, JoinGuard);
export const homePageModule = pageRoutes(HomePageLogin, SignInGuard);
