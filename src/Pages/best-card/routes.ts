import type { PageRow } from '../../shared/page/area';
import type { modules } from './modules';

export const routes: PageRow<keyof typeof modules>[] = [
  {
    path: 'best-*',
    title: 'Editors’ Picks',
    kind: 'sub',
    parent: '/best-credit-cards',
    module: 'modules:/Pages/best-card/best-card-web-module',
  },
];
