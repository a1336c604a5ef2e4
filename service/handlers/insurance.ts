/*
 * Gives visitors insurance quotes and the page about cheap car insurance.
 */
import { cheapInsurancePage, quotesFor } from '../offers/insurance.ts';
import { on } from '../calls/registry.ts';

on('GET /ci/results', 'visitor', ({ data }) => ({ ads: quotesFor(data) }));
on('GET /d2/cheap-car-insurance/data.json', 'visitor', cheapInsurancePage);
