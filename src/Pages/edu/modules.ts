/*
 * Maps module names to imports that run when they are called.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/edu/edu-module': () => import('./edu-module'),
  'modules:/Pages/edu/edu-post-module': () => import('./edu-post-module'),
} satisfies ModuleTable;
