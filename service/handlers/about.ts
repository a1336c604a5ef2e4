import { on, pageData } from '../calls/registry.ts';
import { experts } from '../seed/experts.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET /d2/about/data.json', () => ({ pagedata: { editors_data: experts } }), visitor);

on('GET /mobile-data', ({ visit, self, data: { urijs, ...query } }) => pageData(urijs, visit, query, self), visitor);
