import { cheapInsurancePage, quotesFor } from '../offers/insurance.ts';
import { on } from '../core/registry.ts';

on('GET /ci/results', ({ data }) => ({ ads: quotesFor(data) }), { session: false });
on('GET /d2/cheap-car-insurance/data.json', cheapInsurancePage, { session: false });
