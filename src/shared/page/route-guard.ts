import { type InputSignal, inject, type Type } from '@angular/core';
import { type ActivatedRouteSnapshot, type Params, RedirectCommand, Router, type Routes } from '@angular/router';
import { HttpFailure } from '../api/api';
import { events } from '../core/events';
import { navigateTo } from '../core/navigate';
import { captureException } from '../core/report';
import { AppData } from '../http/app-data';
import { getSignOn, hasSession, isFullUser, isLightEnhanced } from '../session/user-session';
import { type Outcome, PageFrame } from './page-frame';

export interface Address {
  /** With its query. */
  url: string;
  params: Params;
  query: Params;
  segments: string[];
}

/** Gathers what a page shows, before the page is there. It can `inject()` what it needs. */
export abstract class RouteGuard<T> {
  /** Who may see the page: everybody, signed-in members, those with a report, or those with a light account too. */
  readonly access: 'any' | 'member' | 'full' | 'enhanced' = 'member';
  /** Whoever acts on a shared account is sent to its dashboard. */
  readonly own_account_only: boolean = false;

  abstract onEnter(address: Address): Promise<T>;
}

class GuardRedirect extends Error {
  constructor(readonly redirect: string) {
    super(redirect);
  }
}

/** For a guard whose page isn't for this member: the address counts from the app's root, and replaces this one. */
export function redirectTo(address: string): never {
  throw new GuardRedirect(address);
}

interface PageOptions {
  /** The group of `AppData` in which the last screen may have left this page's data. */
  _datagroup?: string;
  /** Slides in from below, as what lies over a page does. */
  vertical?: boolean;
  /** What is said in place of the usual words when the data can't be had. */
  failure?: string;
}

/** The routes of a page module. A guard whose data isn't what the page takes doesn't compile. */
export function pageRoutes<T>(
  page: Type<{ data: InputSignal<T> }>,
  guard: new () => RouteGuard<T>,
  options: PageOptions = {},
): Routes {
  return [
    {
      path: '',
      component: PageFrame,
      data: { page, ...options },
      resolve: { outcome: (route: ActivatedRouteSnapshot) => _Outcome(new guard(), route, inject(Router)) },
      // By default the router asks a guard again only for another path: a renewed page would get its old data.
      runGuardsAndResolvers: 'always',
    },
  ];
}

/** Another navigation is on its way, and ends this one by starting. */
const elsewhere = new Promise<never>(() => undefined);

async function _Outcome<T>(
  guard: RouteGuard<T>,
  route: ActivatedRouteSnapshot,
  router: Router,
): Promise<Outcome | RedirectCommand> {
  // An older address may have led here: it is the page's own that counts.
  const url = router.currentNavigation()?.finalUrl?.toString() ?? router.url;
  if (!_MayEnter(guard, url)) return elsewhere;

  const { _datagroup } = route.data as PageOptions;
  if (_datagroup && AppData.hasGroup(_datagroup)) return { data: AppData.take(_datagroup) };
  try {
    const segments = route.pathFromRoot.flatMap(({ url: parts }) => parts.map(({ path }) => path));
    return { data: await guard.onEnter({ url, params: route.params, query: route.queryParams, segments }) };
  } catch (failure) {
    if (failure instanceof GuardRedirect)
      // A page that was renewed stands in the history already. One that was never opened doesn't, but the page before it.
      return new RedirectCommand(router.parseUrl(`/${failure.redirect.replace(/^\//, '')}`), {
        ...(url === router.url && { replaceUrl: true }),
      });
    if (failure instanceof HttpFailure) {
      // The sign-in is on its way. A member who lacks a right has a session, and stays.
      const signing_in = failure.type === 'session' && failure.data !== 'noaccess';
      return signing_in ? elsewhere : { failed: failure };
    }
    captureException(failure);
    return { failed: new HttpFailure(0) };
  }
}

/** Otherwise the member is already being sent elsewhere. */
function _MayEnter({ access, own_account_only }: RouteGuard<unknown>, url: string): boolean {
  if (access === 'any') return true;
  if (!hasSession()) {
    events.emit('$api:invalid-session', url);
    return false;
  }
  const missing = access === 'full' ? !isFullUser() : access === 'enhanced' && !isFullUser() && !isLightEnhanced();
  const foreign = own_account_only && Boolean(getSignOn()?.authUser);
  if (missing) navigateTo('/join', { method: 'replace' });
  else if (foreign) navigateTo('/dashboard?account_sharing=true', { method: 'replace' });
  return !missing && !foreign;
}
