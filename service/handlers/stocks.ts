import { on } from '../calls/registry.ts';
import { findSecurities, newsOf, stockRecord } from '../accounts/stocks.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET /invest/s/api/data/:id', ({ params }) => ({ stock: stockRecord(params.id) }), visitor);
on('GET /invest/s/api/autocomplete/:text', ({ params }) => ({ results: findSecurities(params.text) }), visitor);

on('POST newsfeed/RetrieveLatestOneTickerNews', ({ data }) => newsOf(data.ticker, data.after), {
  by: 'self',
  plan: 'basic',
});
on('POST newsfeed/LoggedOutRetrieveLatestOneTickerNews', ({ data }) => newsOf(data.ticker, data.after), visitor);
