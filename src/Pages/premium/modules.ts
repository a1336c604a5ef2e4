import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/settings/buy': () => import('../settings/buy'),
  'modules:/Pages/settings/invoice': () => import('../settings/invoice'),
  'modules:/Pages/settings/billing': () => import('../settings/billing/billing'),
} satisfies ModuleTable;
