/*
 * Fetches the quote and the news of a security and unwraps both replies with accepted. The guard
 * of the page calls both functions for the first view; later the page asks for new quotes and the
 * news card for further pages.
 */
import type { Reply } from '../../../contract/calls.ts';
import type { NewsItemRecord } from '../../../contract/news.ts';
import type { StockRecord } from '../../../contract/stocks.ts';
import { API } from '../../shared/api/api';
import { cfUrl } from '../../shared/core/addresses';
import { accepted } from '../../shared/data/data-module';
import { $http } from '../../shared/http/http-module';
import { hasSession } from '../../shared/session/user-session';

export async function askQuote(symbol: string): Promise<StockRecord> {
  const url = `${cfUrl()}/s/api/data/${encodeURIComponent(symbol)}`;
  const options = { url, method: 'GET', expectedType: 'data', events: false } as const;
  return accepted(await $http<Reply<'GET /invest/s/api/data/:id'>>(options)).stock;
}

export interface NewsPage {
  latestNews: NewsItemRecord[];
  hasMore: boolean;
}

/** Visitors use a different call. */
export async function askNews(symbol: string, after?: string, retry = 0): Promise<NewsPage> {
  // In the visitors' branch below this is false, and it is passed on as the option of the same
  // name. The first page is asked for without after.
  const needs_session = hasSession();
  const options = { method: 'POST', data: { ticker: symbol.toUpperCase(), after }, events: false, retry } as const;
  return accepted(
    needs_session
      ? await API.fetchV3({ ...options, action: 'newsfeed/RetrieveLatestOneTickerNews' })
      : await API.fetchV3({ ...options, action: 'newsfeed/LoggedOutRetrieveLatestOneTickerNews', needs_session }),
  );
}
