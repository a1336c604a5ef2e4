import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'quillmark', title: 'Quillmark', module: 'modules:/Pages/quillmark/quillmark-page', shouldRefresh: true },
];
