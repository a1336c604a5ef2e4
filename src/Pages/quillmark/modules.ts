/*
 * Maps module keys to dynamic imports, so a page's code is loaded only when its function is
 * called; satisfies checks the table but keeps its exact keys.
 */
import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/quillmark/quillmark-page': () => import('./quillmark-page'),
  'modules:/Pages/quillmark/quillmark-credit': () => import('./quillmark-credit'),
  'modules:/Pages/quillmark/quillmark-debt': () => import('./quillmark-debt'),
  'modules:/Pages/quillmark/quillmark-income': () => import('./quillmark-income'),
  'modules:/Pages/quillmark/quillmark-emergency': () => import('./quillmark-emergency'),
} satisfies ModuleTable;
