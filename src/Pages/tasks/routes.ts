import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  { path: 'tasks', title: 'Your Tasks', kind: 'sub', module: 'modules:/Pages/tasks/tasks-web-module' },
];
