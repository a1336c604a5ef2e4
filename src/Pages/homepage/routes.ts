/*
 * Declares the sign-in and join routes, and in the phone app also a homepage route that applies to
 * people without a session. They all load the same module on demand.
 */
import { inject } from '@angular/core';
import { type CanMatchFn, Router } from '@angular/router';
import type { PageRow } from '../../shared/page/area';
import { hasSession } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';

const load = () => import('./app-login');
/**
 * The module's own RoutePageModule serves 'applogin', so other pages from it must be passed on
 * under that name.
 */
const joining = async () => ({ RoutePageModule: (await load()).joinPageModule });

/**
 * Only the parameter's presence counts. '/homepage?add_transaction=1' doesn't match, and the
 * router goes on to later routes.
 */
const beginsWithSignIn: CanMatchFn = () =>
  !hasSession() && !inject(Router).currentNavigation()?.extractedUrl.queryParamMap.has('add_transaction');

/** In the phone app, people who aren't signed in see the sign-in first and the public page below it. */
const phoneHomepage: PageRow = {
  path: 'homepage',
  title: 'Quillfin',
  kind: 'step',
  load: async () => ({ RoutePageModule: (await load()).homePageModule }),
  canMatch: [beginsWithSignIn],
};

export const routes: PageRow[] = [
  { path: 'applogin', title: 'Log in', kind: 'step', load },
  { path: 'join', title: 'Join', kind: 'step', load: joining },
  { path: 'join/login', title: 'Log in', kind: 'step', load: joining },
  ...(isNativeApp() ? [phoneHomepage] : []),
];
