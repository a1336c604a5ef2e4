import type { ModuleTable, PageRow } from '../../shared/page/area';

// The gallery isn't for members: the sample build replaces this file with area.sample.ts.
export const modules = {} satisfies ModuleTable;
export const routes: PageRow<keyof typeof modules>[] = [];
