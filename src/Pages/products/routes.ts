import type { PageRow, RedirectRow } from '../../shared/page/area';
import type { modules } from './modules';

const savings = 'modules:/Pages/products/savings-module';
const checking = 'modules:/Pages/products/checking-accounts-module';
const mortgages = 'modules:/Pages/products/mortgage-rates-module';
const personal = 'modules:/Pages/products/personal-loans-module';
const cars = 'modules:/Pages/products/car-loans-module';
const home_equity = 'modules:/Pages/products/home-equity-loan-module';

/** Below each of these addresses, there are special lists and the products of single institutions. */
export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'savings-accounts/**', title: 'Savings Accounts', kind: 'sub', module: savings, onePage: true },
  { path: 'money-market-accounts/**', title: 'Money Market Accounts', kind: 'sub', module: savings, onePage: true },
  { path: 'cd-rates/**', title: 'CD Rates', kind: 'sub', module: savings, onePage: true },
  { path: 'checking-accounts/**', title: 'Checking Accounts', kind: 'sub', module: checking, onePage: true },
  { path: 'prepaid-debit-cards/**', title: 'Prepaid Debit Cards', kind: 'sub', module: checking, onePage: true },
  { path: 'mortgage-rates/**', title: 'Mortgage Rates', kind: 'sub', module: mortgages, onePage: true },
  { path: 'personal-loans/**', title: 'Personal Loans', kind: 'sub', module: personal, onePage: true },
  { path: 'car-loans/**', title: 'Car Loans', kind: 'sub', module: cars, onePage: true },
  { path: 'home-equity-loans/**', title: 'Home Equity Loans', kind: 'sub', module: home_equity, onePage: true },
];

/** The lists that can be limited to a place. */
const local = ['savings-accounts', 'money-market-accounts', 'cd-rates', 'checking-accounts', 'personal-loans'];

export const redirects: RedirectRow[] = local.map((redirectTo) => ({
  path: `${redirectTo}-near-me`,
  redirectTo,
  near_me: true,
}));
