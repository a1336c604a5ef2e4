/*
 * Maps module names to lazy imports of the plan and payment pages, so a page's code is requested
 * only when its entry is called.
 */
import type { ModuleTable } from '../../shared/page/area';

/**
 * The values are functions because a bare import() would start loading as soon as the table is
 * evaluated.
 */
export const modules = {
  'modules:/Pages/premium/upgrade-module': () => import('./upgrade-module'),
  'modules:/Pages/premium/premium-credit-builder-module': () => import('./premium-credit-builder-module'),
  'modules:/Pages/premium/premium-intercept-module': () => import('./premium-intercept-module'),
  'modules:/Pages/premium/premium-features-module': () => import('./premium-features-module'),
  'modules:/Pages/settings/buy': () => import('../settings/buy'),
  'modules:/Pages/settings/invoice': () => import('../settings/invoice'),
  'modules:/Pages/settings/billing': () => import('../settings/billing/billing'),
  'modules:/Pages/settings/add-payment-method': () => import('../settings/add-payment-method'),
  'modules:/Pages/settings/edit-payment-method': () => import('../settings/edit-payment-method'),
} satisfies ModuleTable;
