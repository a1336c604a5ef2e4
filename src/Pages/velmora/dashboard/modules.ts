import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/dashboard/dashboard-page': () => {
    // Most dashboards start with these two cards. The second one's code follows the page's, so that it doesn't hold up
    // the first card. If one of them can't be loaded, the error appears when the card is rendered.
    import('./widgets/credit-score/credit-score-widget').catch(() => undefined);
    const page = import('./dashboard-page');
    page.then(() => import('./widgets/account-balances/account-balances')).catch(() => undefined);
    return page;
  },
  'modules:/Pages/velmora/investment/investment-dashboard-page': () =>
    import('../investment/investment-dashboard-page'),
  'modules:/Pages/velmora/spending/spending-page': () => import('../spending/spending-page'),
} satisfies ModuleTable;
