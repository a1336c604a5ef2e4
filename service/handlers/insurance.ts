import { cheapInsurancePage, quotesFor } from '../offers/insurance.ts';
import { on } from '../calls/registry.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET /ci/results', ({ data }) => ({ ads: quotesFor(data) }), visitor);
on('GET /d2/cheap-car-insurance/data.json', cheapInsurancePage, visitor);
