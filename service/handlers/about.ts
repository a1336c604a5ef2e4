import { on } from '../registry.ts';
import { experts } from '../seed/experts.ts';

on('GET /d2/about/data.json', () => ({ pagedata: { editors_data: experts } }), { session: false });
