import { cheapInsurancePage, quotesFor } from '../insurance.ts';
import { on } from '../registry.ts';

on('GET /ci/results', ({ data }) => ({ ads: quotesFor(data) }), { session: false });
on('GET /d2/cheap-car-insurance/data.json', cheapInsurancePage, { session: false });
