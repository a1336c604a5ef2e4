import { on, pageData } from '../core/registry.ts';
import { experts } from '../seed/experts.ts';

on('GET /d2/about/data.json', () => ({ pagedata: { editors_data: experts } }), { session: false });

on('GET /mobile-data', ({ visit, data: { urijs, ...query } }) => pageData(urijs, visit, query), { session: false });
