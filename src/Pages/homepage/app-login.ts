import { Component, Directive, inject, input, type OnInit } from '@angular/core';
import { FormField, FormRoot } from '@angular/forms/signals';
import { MatButton } from '@angular/material/button';
import { RouterLink } from '@angular/router';
import type { LoginData } from '../../../contract/session.ts';
import { addressKind } from '../../shared/core/address-kind';
import { events } from '../../shared/core/events';
import { TextField } from '../../shared/forms/text-field';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { LoginBase } from '../join/login/login-base';
import { SignInFlow, type SignInQuery } from '../join/login/sign-in-flow';
import { SignInFrame } from './sign-in-frame';

class SignInGuard extends RouteGuard<SignInQuery> {
  override readonly access = 'any';

  onEnter({ query }: Address): Promise<SignInQuery> {
    return Promise.resolve(query);
  }
}

/** What the three panels have in common. */
@Directive()
abstract class SignInPanel extends LoginBase implements OnInit {
  readonly data = input.required<SignInQuery>();

  protected readonly recovery_exists = addressKind('/join/lostpass') === 'page';
  protected abstract readonly with_remember: boolean;
  protected expired = false;

  private readonly _flow = inject(SignInFlow);

  constructor() {
    super();
    events.emit('$page:vlm:tabs:mobnav', false);
  }

  ngOnInit(): void {
    this._flow.Begin(this.data());
    this.expired = this.data().session_expire === '1';
  }

  protected override _LoginExtras(): Partial<LoginData> {
    const { key, content_type, from } = this.data();
    return { key, content_type, from };
  }
}

const parts = [FormField, FormRoot, MatButton, RouterLink, SignInFrame, TextField];

/** For visitors of the join screens, who say themselves whether they stay signed in. */
@Component({
  selector: 'signup-login-panel',
  imports: parts,
  templateUrl: 'app-login.html',
  styleUrl: 'app-login.scss',
})
export class SignupLoginPanel extends SignInPanel {
  protected readonly with_remember = true;
}

/** On the app's home page. */
@Component({ selector: 'home-page-login', imports: parts, templateUrl: 'app-login.html', styleUrl: 'app-login.scss' })
export class HomePageLogin extends SignInPanel {
  protected readonly with_remember: boolean = false;
}

/** Where members go whose session is missing or over. */
@Component({ selector: 'app-login-panel', imports: parts, templateUrl: 'app-login.html', styleUrl: 'app-login.scss' })
export class AppLoginPanel extends HomePageLogin {}

export const RoutePageModule = pageRoutes(AppLoginPanel, SignInGuard);
export const joinPageModule = pageRoutes(SignupLoginPanel, SignInGuard);
export const homePageModule = pageRoutes(HomePageLogin, SignInGuard);
