/*
 * Registers two GET routes for visitors: one returns the experts, one delegates to pageData.
 */
import { on, pageData } from '../calls/registry.ts';
import { experts } from '../seed/experts.ts';

on('GET /d2/about/data.json', 'visitor', () => ({ pagedata: { editors_data: experts } }));

on('GET /mobile-data', 'visitor', ({ visit, self, data: { urijs, ...query } }) => pageData(urijs, visit, query, self));
