import type { ModuleTable, PageRow } from '../../shared/page/area';

// Not for members: the sample build puts area.sample.ts in place of this file.
export const modules = {} satisfies ModuleTable;
export const routes: PageRow<keyof typeof modules>[] = [];
