import type { Routes } from '@angular/router';
import type { OlderPath } from '../shared/core/older-pages';

/** Every page of `shared/core/older-pages`, and its module. */
export const pages: Record<OlderPath, () => Promise<{ RoutePageModule: Routes }>> = {
  'holiday-budget': () => import('./modules/holidays-savings/holidays-savings'),
  'settings/activity': () => import('./modules/settings-activity/settings-activity'),
};
