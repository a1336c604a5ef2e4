import { inject } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';
import type { PageRow } from '../../shared/page/area';
import { hasSession } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';
import type { modules } from './modules';

const module = 'modules:/Pages/homepage/app-login';

const beginsWithSignIn: CanMatchFn = () =>
  !hasSession() && !inject(Router).currentNavigation()?.extractedUrl.queryParamMap.has('add_transaction');

/** In the phone app, people who aren't signed in see the sign-in first and the public page below it. */
const phoneHomepage: PageRow<typeof module> = {
  path: 'homepage',
  title: 'Quillfin',
  kind: 'step',
  module,
  export: 'homePageModule',
  canMatch: [beginsWithSignIn],
};

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'applogin', title: 'Log in', kind: 'step', module },
  { path: 'join', title: 'Join', kind: 'step', module, export: 'joinPageModule' },
  { path: 'join/login', title: 'Log in', kind: 'step', module, export: 'joinPageModule' },
  ...(isNativeApp() ? [phoneHomepage] : []),
];
