import { inject } from '@angular/core';
import { type RedirectFunction, type Route, Router, type Routes } from '@angular/router';
import { routes as errors } from '../Pages/error-pages/routes';
import { routes as gallery } from '../Pages/gallery/routes';
import { routes as homepage } from '../Pages/homepage/routes';
import { routes as join } from '../Pages/join/routes';
import { routes as quillmark } from '../Pages/quillmark/routes';
import { routes as settings } from '../Pages/settings/routes';
import { routes as budget } from '../Pages/transactions/budget/routes';
import { routes as sorting } from '../Pages/transactions/sorting/routes';
import { routes as accounts } from '../Pages/velmora/accounts-page/routes';
import { routes as credit } from '../Pages/velmora/credit-report/routes';
import { routes as transactions } from '../Pages/transactions/routes';
import { redirects as dashboard_redirects, routes as dashboard } from '../Pages/velmora/dashboard/routes';
import { routes as goals } from '../Pages/velmora/goal/routes';
import { routes as net_worth } from '../Pages/velmora/net-worth/routes';
import { routes as older } from '../Pages/velmora/old-velmora-page/routes';
import { routes as identity } from '../Pages/identity-monitoring/routes';
import { routes as tasks } from '../Pages/tasks/routes';
import { routes as credit_builder } from '../Pages/velmora/credit-builder/routes';
import { routes as reports } from '../Pages/velmora/reports/routes';
import { routes as debt_payoff } from '../Pages/velmora/debt-payoff-plan/routes';
import { routes as plans } from '../Pages/premium/routes';
import { routes as stock } from '../Pages/stock/routes';
import { redirects as marketplace_redirects, routes as marketplace } from '../Pages/marketplace-offer/routes';
import { routes as insurance } from '../Pages/cheap-car-insurance/routes';
import { routes as cards } from '../Pages/cc-details/routes';
import { routes as card_search } from '../Pages/credit-cards/routes';
import { routes as best_of } from '../Pages/best-card/routes';
import { redirects as product_redirects, routes as products } from '../Pages/products/routes';
import { routes as institutions } from '../Pages/institutions/routes';
import { routes as profiles } from '../Pages/profile/routes';
import { routes as education } from '../Pages/edu/routes';
import { routes as calculators } from '../Pages/calculators/routes';
import { routes as news } from '../Pages/news/routes';
import { routes as search } from '../Pages/search-page/routes';
import { routes as about } from '../Pages/about/routes';
import { addressKind, pageAt, registerPages } from '../shared/core/address-kind';
import { registerMenu } from '../shared/core/menu';
import { inAppPath } from '../shared/core/navigate';
import { registerModules } from '../shared/core/page-modules';
import { LocalStorage } from '../shared/core/stored';
import type { PageModule, PageRow, RedirectRow } from '../shared/page/area';
import { servedAt } from '../shared/page/served-at';
import { getUserHomepage, hasCreditReport, hasSession, isVelmoraUser } from '../shared/session/user-session';
import { isNativeApp } from '../shared/util/platform';
import { olderAddresses } from './older-addresses';

const pages: PageRow[] = [
  // The router tries the rows in order, so the tabs come first. "transactions" also matches everything below it, so it
  // follows the pages there.
  ...dashboard,
  ...budget,
  ...sorting,
  ...transactions,
  ...credit,
  ...debt_payoff,
  ...accounts,
  ...errors,
  ...gallery,
  ...goals,
  ...homepage,
  ...join,
  ...quillmark,
  ...net_worth,
  ...settings,
  ...older,
  ...identity,
  ...tasks,
  ...credit_builder,
  ...reports,
  ...plans,
  ...stock,
  ...marketplace,
  ...insurance,
  ...cards,
  ...card_search,
  ...best_of,
  ...products,
  ...institutions,
  ...profiles,
  ...education,
  ...calculators,
  ...news,
  ...search,
  ...about,
];

const redirects: RedirectRow[] = [
  ...dashboard_redirects,
  ...marketplace_redirects,
  ...olderAddresses,
  ...product_redirects,
];

/** Where the app starts: members begin on the page that they chose, visitors on the homepage. */
export function startPage(): string {
  const own = inAppPath(getUserHomepage(hasCreditReport(), false, isVelmoraUser())) ?? '';
  if (!hasSession()) return '/homepage';
  return addressKind(own) === 'page' && own !== '/homepage' ? own : '/settings';
}

/** On a phone, members start on the page where they left off if they stay signed in, or if an update restarts the app. */
async function firstPage(): Promise<string> {
  if (inject(Router).navigated || !isNativeApp() || !hasSession()) return startPage();
  const last = (await import('../native/pages')).ReadLastPage();
  return last && addressKind(last) === 'page' ? last : startPage();
}

function rowAt(address: string): PageRow | undefined {
  const page = pageAt(address === '/' ? startPage() : address);
  return pages.find((row) => row === page);
}

/** Loads the code of a page before it is opened. */
export async function warmUp(address: string): Promise<PageModule | undefined> {
  // If this fails, opening the page reports it.
  return rowAt(address)
    ?.load()
    .catch(() => undefined);
}

/** Requests the data of the first page. If this fails, the page requests it again, and reports it. */
export function askAhead(address: string): void {
  void rowAt(address)
    ?.ahead?.()
    .catch(() => undefined);
}

function pageRoute({ path, title, load, onePage, shouldRefresh, canMatch }: PageRow): Route {
  return {
    ...servedAt(path),
    title,
    canMatch,
    data: { onePage, shouldRefresh, by_heading: /[:*]/.test(path) },
    loadChildren: async () => (await load()).RoutePageModule,
  };
}

/** The sign-in, or the start page for members who are signed in. */
const signInOrStart: RedirectFunction = ({ queryParams }) =>
  inject(Router).createUrlTree([hasSession() ? '/' : '/applogin'], { queryParams });

/** A list for the last place that was searched, or else for the member's city. */
const nearMe =
  (list: string): RedirectFunction =>
  async ({ queryParams, fragment }) => {
    const router = inject(Router);
    const place =
      LocalStorage.get('search_location') ?? (await (await import('../shared/data/member-place')).memberPlace());
    return router.createUrlTree(['/', list], {
      queryParams: { ...(place && { loc: place }), ...queryParams },
      fragment: fragment ?? undefined,
    });
  };

/** The same address without its first part, which old links still have. */
const withoutPrefix: RedirectFunction = ({ url, queryParams, fragment }) =>
  inject(Router).createUrlTree(['/', ...(url ?? []).map(({ path }) => path)], {
    queryParams: queryParams ?? {},
    fragment: fragment ?? undefined,
  });

export const routes: Routes = [
  { path: '', pathMatch: 'full', redirectTo: firstPage },
  { path: 'login', pathMatch: 'full', redirectTo: signInOrStart },
  ...redirects.map(({ path, redirectTo, near_me }): Route => ({
    path,
    pathMatch: 'full',
    redirectTo: near_me ? nearMe(redirectTo) : redirectTo,
  })),
  ...pages.map(pageRoute),
  ...['home', 'ng2-page-generic'].map((path): Route => ({
    path,
    children: [{ path: '**', redirectTo: withoutPrefix }],
  })),
  {
    path: '**',
    title: 'Page not found',
    loadChildren: async () => (await import('../Pages/error-pages/not-found-module')).RoutePageModule,
  },
];

registerPages(pages, ['login', ...redirects.map(({ path }) => path)]);
registerMenu(async () => (await import('./menu')).menu);
// The homepage and the sign-in load each other by name, and nobody should wait for the whole table.
registerModules(
  {
    'modules:/Pages/homepage/app-login': () => import('../Pages/homepage/app-login'),
    'modules:/Pages/homepage/homepage-sections': () => import('../Pages/homepage/homepage-sections'),
  },
  async () => (await import('./module-names')).modules,
);
