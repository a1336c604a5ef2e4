import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/institutions/attorneys/attorneys-module': () => import('./attorneys/attorneys-module'),
  'modules:/Pages/institutions/banks/banks-module': () => import('./banks/banks-module'),
  'modules:/Pages/institutions/financial-advisors/financial-advisors-module': () =>
    import('./financial-advisors/financial-advisors-module'),
  'modules:/Pages/institutions/insurances/insurances-module': () => import('./insurances/insurances-module'),
  'modules:/Pages/institutions/mortgages/mortgages-module': () => import('./mortgages/mortgages-module'),
  'modules:/Pages/institutions/real-estate/real-estate-module': () => import('./real-estate/real-estate-module'),
} satisfies ModuleTable;
