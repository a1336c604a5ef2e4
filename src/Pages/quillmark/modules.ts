import type { ModuleTable } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/quillmark/quillmark-page': () => import('./quillmark-page'),
} satisfies ModuleTable;
