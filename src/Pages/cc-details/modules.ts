import type { ModuleTable } from '../../shared/page/area';

export const modules = {} satisfies ModuleTable;
