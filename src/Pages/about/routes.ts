import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'about', title: 'About Quillfin', kind: 'sub', module: 'modules:/Pages/about/about-module' },
];
