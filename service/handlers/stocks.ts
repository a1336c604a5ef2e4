/*
 * Serves stock data, search and news, also to visitors.
 */
import { on } from '../calls/registry.ts';
import { findSecurities, stockRecord } from '../accounts/stocks.ts';
import { newsOf } from '../public/news.ts';

on('GET /invest/s/api/data/:id', 'visitor', ({ params }) => ({ stock: stockRecord(params.id) }));
on('GET /invest/s/api/autocomplete/:text', 'visitor', ({ params }) => ({ results: findSecurities(params.text) }));

// The two news calls differ only in self, which is passed on here and left out for visitors.
on('POST newsfeed/RetrieveLatestOneTickerNews', 'self', ({ self, data }) => newsOf(data.ticker, data.after, self));
on('POST newsfeed/LoggedOutRetrieveLatestOneTickerNews', 'visitor', ({ data }) => newsOf(data.ticker, data.after));
