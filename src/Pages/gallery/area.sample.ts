/*
 * Adds the gallery to the app.
 */
import type { ModuleTable, PageRow } from '../../shared/page/area';

export const modules = {
  'modules:/Pages/gallery/gallery-page': () => import('./gallery-page'),
} satisfies ModuleTable;

/**
 * The type parameter lets a row name only modules from the table above.
 */
export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'gallery', title: 'Gallery', kind: 'sub', module: 'modules:/Pages/gallery/gallery-page' },
];
