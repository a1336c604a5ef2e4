import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

type Path = keyof typeof modules;

export const routes: PageRow<Path>[] = [{ path: 'join/name', title: 'Your name', module: 'modules:/Pages/join/name' }];
