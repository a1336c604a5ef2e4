import type { PageRow, RedirectRow } from '../../shared/page/area';
import type { modules } from './modules';
import { tabs } from './tabs';

export const routes: PageRow<keyof typeof modules>[] = tabs;

export const redirects: RedirectRow[] = tabs.flatMap(({ path: redirectTo, short = [] }) =>
  short.map((path) => ({ path, redirectTo })),
);
