/*
 * Connects the addresses of the product lists to the modules that show them, and sends the
 * addresses ending in '-near-me' to the matching list. Several addresses can share one module.
 */
import type { PageRow, RedirectRow } from '../../shared/page/area';

/**
 * Wrapping each import in a function puts off the loading until the function is called. Savings
 * serves three of the addresses below and checking serves two.
 */
const savings = () => import('./savings-module');
const checking = () => import('./checking-accounts-module');
const mortgages = () => import('./mortgage-rates-module');
const personal = () => import('./personal-loans-module');
const cars = () => import('./car-loans-module');
const home_equity = () => import('./home-equity-loan-module');

/** Below each of these addresses, there are special lists and the products of single institutions. */
export const routes: PageRow[] = [
  { path: 'savings-accounts/**', title: 'Savings Accounts', kind: 'sub', load: savings, onePage: true },
  { path: 'money-market-accounts/**', title: 'Money Market Accounts', kind: 'sub', load: savings, onePage: true },
  { path: 'cd-rates/**', title: 'CD Rates', kind: 'sub', load: savings, onePage: true },
  { path: 'checking-accounts/**', title: 'Checking Accounts', kind: 'sub', load: checking, onePage: true },
  { path: 'prepaid-debit-cards/**', title: 'Prepaid Debit Cards', kind: 'sub', load: checking, onePage: true },
  { path: 'mortgage-rates/**', title: 'Mortgage Rates', kind: 'sub', load: mortgages, onePage: true },
  { path: 'personal-loans/**', title: 'Personal Loans', kind: 'sub', load: personal, onePage: true },
  { path: 'car-loans/**', title: 'Car Loans', kind: 'sub', load: cars, onePage: true },
  { path: 'home-equity-loans/**', title: 'Home Equity Loans', kind: 'sub', load: home_equity, onePage: true },
];

/** The lists that can be limited to a place. */
const local = ['savings-accounts', 'money-market-accounts', 'cd-rates', 'checking-accounts', 'personal-loans'];

/**
 * For example, 'cd-rates-near-me' leads to 'cd-rates' with `near_me` set. Each name has to be the
 * first part of a path in `routes`, or the redirect has no list to lead to.
 */
export const redirects: RedirectRow[] = local.map((redirectTo) => ({
  path: `${redirectTo}-near-me`,
  redirectTo,
  near_me: true,
}));
