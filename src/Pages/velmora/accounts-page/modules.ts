import type { ModuleTable } from '../../../shared/page/area';

export const modules = {
  'modules:/Pages/velmora/accounts-page/accounts-info-page': () => import('./accounts-info-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-auto-page': () =>
    import('./tradelines/tradeline-auto-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-bank-page': () =>
    import('./tradelines/tradeline-bank-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-cash-page': () =>
    import('./tradelines/tradeline-cash-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-cc-page': () => import('./tradelines/tradeline-cc-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-collection-page': () =>
    import('./tradelines/tradeline-collection-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-home-page': () =>
    import('./tradelines/tradeline-home-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-install-page': () =>
    import('./tradelines/tradeline-install-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-inv-page': () => import('./tradelines/tradeline-inv-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-loc-page': () => import('./tradelines/tradeline-loc-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-student-page': () =>
    import('./tradelines/tradeline-student-page'),
  'modules:/Pages/velmora/accounts-page/tradelines/tradeline-unknown-page': () =>
    import('./tradelines/tradeline-unknown-page'),
  'modules:/Pages/velmora/accounts-page/tradeline-match': () => import('./tradeline-match'),
} satisfies ModuleTable;
