import { NgComponentOutlet } from '@angular/common';
import { booleanAttribute, Component, computed, inject, input, type OnInit, signal, type Type } from '@angular/core';
import { FormField, FormRoot } from '@angular/forms/signals';
import { RouterLink } from '@angular/router';
import type { LoginData } from '../../../contract/session.ts';
import { addressKind } from '../../shared/core/address-kind';
import { events } from '../../shared/core/events';
import { inAppPath, pathOf } from '../../shared/core/navigate';
import { importModule } from '../../shared/core/page-modules';
import { InkFrame } from '../../shared/display/ink-frame';
import { TextField } from '../../shared/forms/text-field';
import { AppData } from '../../shared/http/app-data';
import { ParseTestQueries, RegistrationStatusToScreen } from '../../shared/join/join-module';
import { Recaptcha } from '../../shared/outside/recaptcha';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { getSignOn, hasSession, isFullUser, unreached } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';
import { whenQuiet } from '../../shared/util/when-quiet';
import { LoginBase } from '../join/login/login-base';
import { SignInFlow } from '../join/login/sign-in-flow';
import { formOf, type SignInQuery } from '../join/login/sign-in-query';

interface SignInStart {
  query: SignInQuery;
  form: 'login' | 'signup';
}

class SignInGuard extends RouteGuard<SignInStart> {
  override readonly access: 'any' | 'member' = 'any';

  onEnter({ url, query }: Address): Promise<SignInStart> {
    return Promise.resolve({ query, form: formOf(pathOf(url), query) });
  }
}

/** Who is signed in has joined already, or goes on where they are. */
class JoinGuard extends SignInGuard {
  override async onEnter(address: Address): Promise<SignInStart> {
    if (!hasSession()) return super.onEnter(address);
    if (isFullUser()) redirectTo('/');
    const { ProfileFetch } = await import('../../shared/data/profile-data');
    // A light account has no status, and becomes a full one from the first screen on.
    const screen = RegistrationStatusToScreen((await ProfileFetch(true)).registrationStatus || 'name');
    return redirectTo(screen && !screen.includes(':') ? `/join/${screen}` : '/');
  }
}

/** The sign-in and the sign-up form, one of them shown. */
@Component({
  selector: 'login-panel',
  imports: [FormField, FormRoot, NgComponentOutlet, Recaptcha, RouterLink, InkFrame, TextField],
  templateUrl: 'app-login.html',
  styleUrls: ['../join/login/forms.scss', 'app-login.scss'],
})
export class LoginPanel extends LoginBase implements OnInit {
  readonly start = input.required<SignInStart>();
  /** The member says whether they stay signed in. */
  readonly with_remember = input(false, { transform: booleanAttribute });
  /** Hears which form shows. */
  readonly switched = input<(form: 'login' | 'signup') => void>();

  protected readonly recovery_exists = addressKind('/join/lostpass') === 'page';
  protected readonly input_form = signal<'login' | 'signup'>('login');
  /** Loaded when it is first wanted: most who come here sign in. */
  protected readonly sign_up = signal<Type<unknown> | null>(null);
  protected readonly sign_up_inputs = computed(() => ({
    query: this.start().query,
    login: () => this.FormSwitch('login'),
  }));
  /** For the phone's biometrics, where they hold the way in. */
  protected readonly quick_login = signal<Type<unknown> | null>(null);
  protected readonly quick_login_inputs = {
    login: (email: string, password: string): void => {
      this.input.update((typed) => ({ ...typed, email, password }));
      void this.Login();
    },
  };
  /** Why a page of the member's leads here. */
  protected readonly reason = computed(() => {
    if (this.start().query.session_expire !== '1') return '';
    if (unreached()) return "We can't reach Quillfin at the moment. Check your connection.";
    return getSignOn() ? 'Your session has ended. Log in to go on where you were.' : 'Log in to see this page.';
  });
  protected readonly unreached = unreached;

  private readonly _flow = inject(SignInFlow);

  constructor() {
    super();
    events.emit('$page:vlm:tabs:mobnav', false);
  }

  ngOnInit(): void {
    const { query, form } = this.start();
    this._flow.Begin(query);
    ParseTestQueries(query);
    this.FormSwitch(form);
    // Who comes back from the code page finds the address that they typed.
    const { email_input: email = AppData.group('join:/loginverify')?.email } = query;
    if (email) this.input.update((typed) => ({ ...typed, email }));
    if (isNativeApp() && !this.with_remember()) whenQuiet(() => this._LoadQuickLogin());
  }

  private async _LoadQuickLogin(): Promise<void> {
    this.quick_login.set((await import('../join/login/quick-login')).QuickLogin);
  }

  /** The session may be there: then it's the wanted page that opens. */
  protected StartAgain(): void {
    const { nt_redirect_to, redirect_to } = this.start().query;
    const path = inAppPath(nt_redirect_to) ?? inAppPath(redirect_to) ?? '/';
    // An update of the app lies in a folder of its own.
    location.replace(new URL(`.${path}`, document.baseURI));
  }

  /** Not while something is on its way. */
  FormSwitch(tab: 'login' | 'signup'): void {
    if (this.submitting()) return;
    this.input_form.set(tab);
    if (tab === 'signup') void this._LoadSignUp();
    this.switched()?.(tab);
  }

  private async _LoadSignUp(): Promise<void> {
    this.sign_up.set((await import('../join/login/sign-up-form')).SignUpForm);
  }

  protected override _LoginExtras(): Partial<LoginData> {
    const { key, content_type, from } = this.start().query;
    return { key, content_type, from };
  }
}

/** For visitors of the join screens. */
@Component({
  selector: 'signup-login-panel',
  imports: [LoginPanel],
  template: '<login-panel with_remember [start]="data()" />',
})
export class SignupLoginPanel {
  readonly data = input.required<SignInStart>();
}

/** Where members go whose session is missing or over. */
@Component({ selector: 'app-login-panel', imports: [LoginPanel], template: '<login-panel [start]="data()" />' })
export class AppLoginPanel {
  readonly data = input.required<SignInStart>();
}

/** On the app's home page. What everybody can see comes below it, once the sign-in has had its turn. */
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
