/*
 * Maps the addresses of the Quillmark area to their pages, each loaded when its route needs it. A
 * loader has to give an object with RoutePageModule. Modules with one page export it under that
 * name; where a module holds a second page, the loader puts that page's export in its place.
 */
import type { PageRow } from '../../shared/page/area';

export const routes: PageRow[] = [
  {
    path: 'quillmark',
    title: 'Quillmark',
    kind: 'main',
    load: () => import('./quillmark-page'),
    shouldRefresh: true,
  },
  {
    path: 'quillmark/credit',
    title: 'Credit',
    kind: 'sub',
    load: () => import('./quillmark-credit'),
    shouldRefresh: true,
  },
  {
    path: 'quillmark/spending',
    title: 'Spending',
    kind: 'sub',
    load: () => import('./quillmark-debt'),
    shouldRefresh: true,
  },
  {
    path: 'quillmark/spending/expenses',
    title: 'Monthly Expenses',
    kind: 'sub',
    // The spending module's own RoutePageModule is the overview, so the expenses page is handed
    // over under that name instead.
    load: async () => ({ RoutePageModule: (await import('./quillmark-debt')).ExpensesPageModule }),
  },
  {
    path: 'quillmark/retirement/income',
    title: 'Retirement',
    kind: 'step',
    menu: false,
    load: () => import('./quillmark-income'),
    shouldRefresh: true,
  },
  {
    path: 'quillmark/retirement/income/:kind',
    title: 'Retirement',
    kind: 'step',
    load: async () => ({ RoutePageModule: (await import('./quillmark-income')).SourcesPageModule }),
  },
  {
    path: 'quillmark/retirement/income/:kind/:source',
    title: 'Retirement',
    kind: 'step',
    // Same page as the route above. The extra :source parameter makes it open a form instead of
    // the list.
    load: async () => ({ RoutePageModule: (await import('./quillmark-income')).SourcesPageModule }),
  },
  {
    path: 'quillmark/emergency',
    title: 'Emergency Preparedness',
    kind: 'sub',
    load: () => import('./quillmark-emergency'),
    shouldRefresh: true,
  },
  {
    path: 'quillmark/emergency/:part',
    title: 'Emergency Preparedness',
    kind: 'step',
    // The value of :part has to match the segment of an emergency part; the guard redirects others
    // to 'quillmark/emergency'.
    load: async () => ({ RoutePageModule: (await import('./quillmark-emergency')).PartPageModule }),
  },
];
