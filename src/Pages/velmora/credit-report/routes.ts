/*
 * Lists the addresses of the credit report, its analysis and the timeline, each with a function
 * that imports the page's code on demand.
 */
import type { PageRow } from '../../../shared/page/area';

const report = () => import('./credit-report-main-module');

export const routes: PageRow[] = [
  { path: 'credit-report', title: 'Credit Report', kind: 'main', load: report, shouldRefresh: true },
  // Alerts link to the account, collection or record in question.
  { path: 'credit-report/:kind/:id', title: 'Credit Report', kind: 'sub', load: report, shouldRefresh: true },
  {
    path: 'credit-analysis',
    title: 'Credit Analysis',
    kind: 'main',
    load: () => import('../credit-analysis/credit-analysis-page'),
    shouldRefresh: true,
  },
  {
    path: 'timeline',
    title: 'Timeline',
    kind: 'main',
    // The component is exported as TimelinePage, so it is wrapped in an object that has it under
    // RoutePageModule.
    load: async () => ({ RoutePageModule: (await import('../timeline/timeline-page')).TimelinePage }),
    shouldRefresh: true,
  },
];
