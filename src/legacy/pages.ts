import type { Routes } from '@angular/router';
import type { OlderPath } from '../shared/core/older-pages';

/** Every page in `shared/core/older-pages`, with its module. */
export const pages: Record<OlderPath, () => Promise<{ RoutePageModule: Routes }>> = {
  'alerts/:id/**': () => import('./modules/alerts/alerts'),
  'credit-score-changes': () => import('./modules/credit-score-changes/credit-score-changes'),
  'credit-score-changes/:key': () => import('./modules/credit-score-changes/credit-score-change'),
  'holiday-budget': () => import('./modules/holidays-savings/holidays-savings'),
};
