import type { PageRow } from '../../shared/page/area';

/**
 * Specialities and places are part of the address. The page isn't created again when they change. The way back skips the
 * address without a place, because it leads to the place that was searched last.
 */
const directory = (path: string, title: string, load: PageRow['load']): PageRow => ({
  path: `${path}/**`,
  title,
  kind: 'sub',
  parent: '/',
  load,
  onePage: true,
  shouldRefresh: true,
});

const insurances = () => import('./insurances/insurances-module');

export const routes: PageRow[] = [
  directory('banks', 'Banks and Credit Unions', () => import('./banks/banks-module')),
  directory('financial-advisors', 'Financial Advisors', () => import('./financial-advisors/financial-advisors-module')),
  directory('insurance-companies', 'Insurance Companies', insurances),
  directory('insurance-agents', 'Insurance Agents', insurances),
  directory('car-insurance-near-me', 'Car Insurance Near Me', insurances),
  directory('attorneys', 'Attorneys', () => import('./attorneys/attorneys-module')),
  directory('mortgage-companies', 'Mortgage Companies', () => import('./mortgages/mortgages-module')),
  directory('real-estate-agents', 'Real Estate Agents', () => import('./real-estate/real-estate-module')),
];
