import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/dashboard/dashboard-page': () => {
    // Most begin with this card: its code comes with the page. A failure shows when the card is placed.
    import('./widgets/credit-score/credit-score-widget').catch(() => undefined);
    return import('./dashboard-page');
  },
  'modules:/Pages/velmora/investment/investment-dashboard-page': () =>
    import('../investment/investment-dashboard-page'),
  'modules:/Pages/velmora/spending/spending-page': () => import('../spending/spending-page'),
} satisfies ModuleTable;
