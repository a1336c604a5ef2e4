/*
 * Lists the pages of the marketplace and the shorter addresses that lead to them. Each row's
 * `load` imports its module on demand and resolves to an object with a `RoutePageModule`.
 */
import type { PageRow, RedirectRow } from '../../shared/page/area';

/**
 * These two modules serve several rows. An imported module is evaluated once, so sharing the
 * loader costs nothing when a second row uses it.
 */
const loans = () => import('./personal-loans-module');
const insurance = () => import('./insurance-module');

export const routes: PageRow[] = [
  {
    path: 'marketplace/cards-for-me',
    title: 'Card offers',
    kind: 'main',
    load: () => import('./marketplace-module'),
    shouldRefresh: true,
  },
  { path: 'marketplace/loans-for-me', title: 'Personal loan offers', kind: 'main', load: loans, shouldRefresh: true },
  {
    path: 'marketplace/cars-for-me',
    title: 'Car loan offers',
    kind: 'main',
    load: () => import('./car-loans-module'),
    shouldRefresh: true,
  },
  { path: 'marketplace/car-insurance-for-me', title: 'Car insurance offers', kind: 'main', load: insurance },
  {
    path: 'marketplace/home-insurance-for-me',
    title: 'Home insurance offers',
    kind: 'main',
    // The module exports more than one page, so the wanted one is handed over under the name
    // `RoutePageModule`. Loading `insurance` directly would open the car insurance page.
    load: async () => ({ RoutePageModule: (await insurance()).HomeInsuranceModule }),
  },
  {
    path: 'marketplace/professionals-for-me',
    title: 'Professionals',
    kind: 'main',
    load: () => import('./professionals-module'),
  },
  {
    path: 'marketplace/loan-request',
    title: 'Personal loan offers',
    kind: 'main',
    // As with home insurance, this picks one of several exports. The plain `loans` loader belongs
    // to `marketplace/loans-for-me`.
    load: async () => ({ RoutePageModule: (await loans()).LoanRequestModule }),
  },
  {
    path: 'marketplace/loan-consent',
    title: 'Ask lenders',
    kind: 'sub',
    parent: '/marketplace/cards-for-me',
    load: async () => ({ RoutePageModule: (await loans()).LoanConsentModule }),
  },
];

/**
 * Every `redirectTo` is a path from `routes`, so renaming a path there means changing it here,
 * too.
 */
export const redirects: RedirectRow[] = [
  { path: 'marketplace', redirectTo: 'marketplace/cards-for-me' },
  { path: 'cards-for-me', redirectTo: 'marketplace/cards-for-me' },
  { path: 'future-credit-card-need', redirectTo: 'marketplace/cards-for-me' },
  { path: 'loans-for-me', redirectTo: 'marketplace/loans-for-me' },
  { path: 'cars-for-me', redirectTo: 'marketplace/cars-for-me' },
  { path: 'car-loans-for-me', redirectTo: 'marketplace/cars-for-me' },
  { path: 'loan-request', redirectTo: 'marketplace/loan-request' },
  { path: 'loan-consent', redirectTo: 'marketplace/loan-consent' },
];
