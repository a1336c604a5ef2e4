import type { PageRow } from '../../../shared/page/area';
import type { modules } from './modules';

const report = 'modules:/Pages/velmora/credit-report/credit-report-main-module';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'credit-report', title: 'Credit Report', kind: 'main', module: report, shouldRefresh: true },
  // Alerts link to the account, collection or record in question.
  { path: 'credit-report/:kind/:id', title: 'Credit Report', kind: 'sub', module: report, shouldRefresh: true },
  {
    path: 'credit-analysis',
    title: 'Credit Analysis',
    kind: 'main',
    module: 'modules:/Pages/velmora/credit-analysis/credit-analysis-page',
    shouldRefresh: true,
  },
  {
    path: 'timeline',
    title: 'Timeline',
    kind: 'main',
    module: 'modules:/Pages/velmora/timeline/timeline-page',
    export: 'TimelinePage',
    shouldRefresh: true,
  },
];
