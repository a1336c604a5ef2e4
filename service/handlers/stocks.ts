import { on } from '../calls/registry.ts';
import { findSecurities, stockRecord } from '../accounts/stocks.ts';
import { newsOf } from '../public/news.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

on('GET /invest/s/api/data/:id', ({ params }) => ({ stock: stockRecord(params.id) }), visitor);
on('GET /invest/s/api/autocomplete/:text', ({ params }) => ({ results: findSecurities(params.text) }), visitor);

on('POST newsfeed/RetrieveLatestOneTickerNews', ({ self, data }) => newsOf(data.ticker, data.after, self), {
  by: 'self',
  plan: 'basic',
});
on('POST newsfeed/LoggedOutRetrieveLatestOneTickerNews', ({ data }) => newsOf(data.ticker, data.after), visitor);
