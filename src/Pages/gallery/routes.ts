import type { PageRow } from '../../shared/page/area';

// The gallery isn't for members: the sample build replaces this file with routes.sample.ts.
export const routes: PageRow[] = [];
