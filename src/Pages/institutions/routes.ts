import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

type Path = keyof typeof modules;

/**
 * Specialities and places are part of the address. The page isn't created again when they change. The way back skips the
 * address without a place, because it leads to the place that was searched last.
 */
const directory = (path: string, title: string, module: Path): PageRow<Path> => ({
  path: `${path}/**`,
  title,
  kind: 'sub',
  parent: '/',
  module,
  onePage: true,
  shouldRefresh: true,
});

const insurances = 'modules:/Pages/institutions/insurances/insurances-module';

export const routes: PageRow<Path>[] = [
  directory('banks', 'Banks and Credit Unions', 'modules:/Pages/institutions/banks/banks-module'),
  directory(
    'financial-advisors',
    'Financial Advisors',
    'modules:/Pages/institutions/financial-advisors/financial-advisors-module',
  ),
  directory('insurance-companies', 'Insurance Companies', insurances),
  directory('insurance-agents', 'Insurance Agents', insurances),
  directory('car-insurance-near-me', 'Car Insurance Near Me', insurances),
  directory('attorneys', 'Attorneys', 'modules:/Pages/institutions/attorneys/attorneys-module'),
  directory('mortgage-companies', 'Mortgage Companies', 'modules:/Pages/institutions/mortgages/mortgages-module'),
  directory('real-estate-agents', 'Real Estate Agents', 'modules:/Pages/institutions/real-estate/real-estate-module'),
];
