import type { ModuleTable, PageRow } from '../../../shared/page/area';

// No address leads to the older application before it is there. The sample build puts area.sample.ts in place of this file.
export const modules = {} satisfies ModuleTable;
export const routes: PageRow<keyof typeof modules>[] = [];
