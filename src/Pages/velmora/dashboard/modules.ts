import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/dashboard/dashboard-page': () => {
    // Most dashboards start with these cards, so their code is loaded together with the page. If that fails, the error
    // appears when the card is rendered.
    import('./widgets/credit-score/credit-score-widget').catch(() => undefined);
    import('./widgets/account-balances/account-balances').catch(() => undefined);
    return import('./dashboard-page');
  },
  'modules:/Pages/velmora/investment/investment-dashboard-page': () =>
    import('../investment/investment-dashboard-page'),
  'modules:/Pages/velmora/spending/spending-page': () => import('../spending/spending-page'),
} satisfies ModuleTable;
