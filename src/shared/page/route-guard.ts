import { type InputSignal, inject, type Type } from '@angular/core';
import {
  type ActivatedRouteSnapshot,
  type Params,
  RedirectCommand,
  Router,
  type RouterStateSnapshot,
  type Routes,
} from '@angular/router';
import { HttpFailure } from '../api/api';
import { pageAbove } from '../core/address-kind';
import { events } from '../core/events';
import { navigateTo, pathOf } from '../core/navigate';
import { captureException } from '../core/report';
import { AppData } from '../http/app-data';
import { isTemporary } from '../http/failure';
import {
  getSignOn,
  hasCreditReport,
  hasSession,
  isFullUser,
  isOnOwnAccount,
  isVelmoraUser,
  mayEdit,
} from '../session/user-session';
import { keepsDialogs, type Renewal } from './current-page';
import { type Outcome, PageFrame, type PageOptions } from './page-frame';
import { shownOutcome } from './shown-outcome';
import { guardedForms } from './unsaved';

export interface Address {
  /** Includes the query. */
  url: string;
  params: Params;
  query: Params;
  /** All parts of the path. A page whose address has a star reads the rest from here. */
  segments: string[];
}

/** Loads what a page shows, before the page opens. It can `inject()` what it needs. */
export abstract class RouteGuard<T> {
  /**
   * Who may see the page: everybody, signed-in members, members with a credit report, or those and members with a light
   * account.
   */
  readonly access: 'any' | 'member' | 'full' | 'enhanced' = 'member';
  /** If true, members who are using a shared account are sent to its dashboard. */
  readonly own_account_only: boolean = false;
  /** If true, guests who may only look at a shared account are sent to the page above. */
  readonly editors_only: boolean = false;

  abstract onEnter(address: Address): Promise<T>;
}

class GuardRedirect extends Error {
  constructor(
    readonly redirect: string,
    readonly state?: object,
  ) {
    super(redirect);
  }
}

/**
 * Sends members to another page when this one isn't for them. The address starts at the app's root, and replaces this
 * one. `state` is what the other page expects from the page before it.
 */
export function redirectTo(address: string, state?: object): never {
  throw new GuardRedirect(address, state);
}

/** The start page of the account that the member looks at, for guests who wanted a page that only their own one has. */
const sharedStart = (): string => `${hasCreditReport() ? '/dashboard' : '/spending'}?account_sharing=true`;

/** For a guard that finds out itself that the page is about the member's own account. They are offered to open it there. */
export const redirectToShared = (url: string): never => redirectTo(sharedStart(), { own_page: url });

/** The routes of a page module. The compiler checks that the guard loads what the page takes. */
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
      resolve: { outcome: (route: ActivatedRouteSnapshot) => outcomeOf(new guard(), route, inject(Router)) },
      // The router also asks when the page only loads its data again.
      canDeactivate: [
        (_frame: unknown, _route: unknown, here: RouterStateSnapshot, next: RouterStateSnapshot) =>
          guardedForms().every((form) => form.mayLeave(pathOf(here.url) === pathOf(next.url))),
      ],
      // By default, the router runs a guard again only when the path changes, and a page that is reloaded would get its
      // old data.
      runGuardsAndResolvers: 'always',
    },
  ];
}

/**
 * Never settles. Another navigation has been requested, and cancels this one when it starts; until then nothing may be
 * shown.
 */
const elsewhere = new Promise<never>(() => undefined);

async function outcomeOf<T>(
  guard: RouteGuard<T>,
  route: ActivatedRouteSnapshot,
  router: Router,
): Promise<Outcome | RedirectCommand> {
  // The member may have followed an old address that redirects here. Use the page's own address.
  const url = router.currentNavigation()?.finalUrl?.toString() ?? router.url;
  if (!mayEnter(guard, url)) return elsewhere;

  const { _datagroup } = route.data as PageOptions;
  if (_datagroup && AppData.hasGroup(_datagroup)) return { data: AppData.take(_datagroup) };
  try {
    const segments = route.pathFromRoot.flatMap(({ url: parts }) => parts.map(({ path }) => path));
    return { data: await guard.onEnter({ url, params: route.params, query: route.queryParams, segments }) };
  } catch (failure) {
    if (failure instanceof GuardRedirect)
      // A page that is reloaded is already in the history, so it is replaced. A page that never opened isn't: replacing
      // would remove the page before it.
      return new RedirectCommand(router.parseUrl(`/${failure.redirect.replace(/^\//, '')}`), {
        ...(url === router.url && { replaceUrl: true }),
        ...(failure.state && { state: failure.state }),
      });
    if (failure instanceof HttpFailure) {
      // The member is being sent to the sign-in, so show nothing. If they only lack a right, they have a session and
      // see the failure.
      if (failure.isReported)
        return { failed: new HttpFailure(401, { message: 'This page isn’t available on a shared account.' }) };
      return failure.type === 'session' ? elsewhere : (keptOutcome(failure, router) ?? { failed: failure });
    }
    captureException(failure);
    return { failed: new HttpFailure(0) };
  }
}

/**
 * The page's present data, if this navigation only reloads it and the service can't be reached. Below a dialog, a page
 * also stays if what it shows is gone, because the dialog may have more to ask.
 */
function keptOutcome(failure: HttpFailure, router: Router): Outcome | undefined {
  const renewal = router.currentNavigation()?.extras.info as Renewal | undefined;
  if (!renewal || !(isTemporary(failure) || keepsDialogs(router))) return undefined;
  renewal.failed = true;
  return shownOutcome(router);
}

/** Returns false if the member may not see the page. They are then already being sent elsewhere. */
function mayEnter({ access, own_account_only, editors_only }: RouteGuard<unknown>, url: string): boolean {
  const foreign = own_account_only && hasSession() && !isOnOwnAccount();
  if (access === 'any' && !foreign) return true;
  if (!hasSession()) {
    events.emit('$api:invalid-session', url);
    return false;
  }
  const full = own_account_only ? isFullUser() : hasCreditReport();
  const missing = access === 'full' ? !full : access === 'enhanced' && !isVelmoraUser();
  const only_looking = editors_only && !mayEdit();
  if (foreign) navigateTo(sharedStart(), { method: 'replace', state: { own_page: url } });
  else if (missing) navigateTo(getSignOn()?.authUser ? '/' : '/join', { method: 'replace' });
  else if (only_looking) navigateTo(pageAbove(url), { method: 'replace' });
  return !missing && !foreign && !only_looking;
}
