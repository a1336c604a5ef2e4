import type { NewsItemRecord } from './news.ts';

export type ChartRange = '1D' | '5D' | '1M' | '3M' | '6M' | 'YTD' | '1Y' | '5Y' | '10Y' | 'ALL';

/** A price in dollars, at a time of the exchange in New York: "2026-12-21 15:55:00 ET", or just the day. */
export interface StockPoint {
  time: string;
  value: number;
}

/** The market data of one security. Amounts are dollars. */
export interface StockRecord {
  symbol: string;
  name: string;
  price: number;
  /** At the last close. */
  previousPrice: number;
  week52High: number;
  week52Low: number;
  /** Key figures as they are shown; both texts may have markup. */
  summary: { label: string; value: string }[];
  /** Only the ranges for which there is enough history. */
  chart: Partial<Record<ChartRange, StockPoint[]>>;
}

interface TickerNews {
  /** `ticker` is in capitals; `after` is the key of the last item that the app has already. */
  data: { ticker: string; after?: string };
  answer: { latestNews: NewsItemRecord[]; hasMore: boolean };
}

export interface StockCalls {
  'GET /invest/s/api/data/:id': { params: { id: string }; answer: { stock: StockRecord } };
  'GET /invest/s/api/autocomplete/:text': {
    params: { text: string };
    answer: { results: { ticker: string; name: string }[] };
  };
  'POST newsfeed/RetrieveLatestOneTickerNews': TickerNews;
  /** The same for visitors. */
  'POST newsfeed/LoggedOutRetrieveLatestOneTickerNews': TickerNews;
}
