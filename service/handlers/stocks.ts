import { on } from '../core/registry.ts';
import { findSecurities, newsOf, stockRecord } from '../accounts/stocks.ts';

on('GET /invest/s/api/data/:id', ({ params }) => ({ stock: stockRecord(params.id) }), { session: false });
on('GET /invest/s/api/autocomplete/:text', ({ params }) => ({ results: findSecurities(params.text) }), {
  session: false,
});

on('POST newsfeed/RetrieveLatestOneTickerNews', ({ data }) => newsOf(data.ticker, data.after));
on('POST newsfeed/LoggedOutRetrieveLatestOneTickerNews', ({ data }) => newsOf(data.ticker, data.after), {
  session: false,
});
