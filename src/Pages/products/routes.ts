import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

const savings = 'modules:/Pages/products/savings-module';
const checking = 'modules:/Pages/products/checking-accounts-module';

/** Below each there are special lists, and what one institution offers. */
export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'savings-accounts/**', title: 'Savings Accounts', module: savings, onePage: true },
  { path: 'money-market-accounts/**', title: 'Money Market Accounts', module: savings, onePage: true },
  { path: 'cd-rates/**', title: 'CD Rates', module: savings, onePage: true },
  { path: 'checking-accounts/**', title: 'Checking Accounts', module: checking, onePage: true },
  { path: 'prepaid-debit-cards/**', title: 'Prepaid Debit Cards', module: checking, onePage: true },
];
