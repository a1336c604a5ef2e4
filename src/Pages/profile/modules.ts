/*
 * Maps module addresses to functions that import the matching page. The imports are wrapped in
 * functions, so a page's code is fetched only when its entry is called, and several addresses can
 * share one page.
 */
import type { ModuleTable } from '../../shared/page/area';

const professional = () => import('./professional-page');
const company = () => import('./company-page');

/**
 * Using satisfies checks the entries against the table's type but keeps the exact keys in the type
 * of this constant.
 */
export const modules = {
  /** Chooses the page by the type of the profile. */
  'modules:/Pages/profile/profile-module': () => import('./profile-module'),
  'modules:/Pages/profile/profile-attorney-module': professional,
  'modules:/Pages/profile/profile-financialadvisor-module': professional,
  'modules:/Pages/profile/profile-insurance-module': professional,
  'modules:/Pages/profile/profile-mortgagebroker-module': professional,
  'modules:/Pages/profile/profile-realestateagent-module': professional,
  'modules:/Pages/profile/profile-bank-module': company,
  'modules:/Pages/profile/profile-financial-module': company,
  'modules:/Pages/profile/profile-author-module': () => import('./author-page'),
  'modules:/Pages/profile/profile-user-module': () => import('./member-page'),
  'modules:/Pages/profile/tabs/review-tab-confirm': () => import('./review-confirm'),
  'modules:/Pages/review-conflict/review-conflict-module': () => import('../review-conflict/review-conflict-module'),
} satisfies ModuleTable;
