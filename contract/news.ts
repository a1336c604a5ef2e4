/** A press article, which members read on the publisher's site. */
export interface NewsItemRecord {
  /** The article on the publisher's site. */
  url: string;
  /** The key of the article. */
  url_sha1: string;
  /** Its page in the app, which is what members share. */
  details_url: string;
  /** May have markup. */
  headline: string;
  source_name: string;
  /** The publisher as readers know it. */
  author: string;
  tags: string[];
  image?: string;
  is_video: boolean;
  /** Milliseconds. */
  published: number;
}

interface Feed {
  /** `after` is the key of the last item that the app has already. */
  data: { after?: string };
  answer: { latestNews: NewsItemRecord[]; hasMore: boolean };
}

export interface NewsSettings {
  /** Symbols of stocks. */
  followedStocks: string[];
  discoveredStocks: string[];
  /** The companies, by symbol. */
  stockNames: Record<string, string>;
  blockedSources: string[];
  discoveredSources: string[];
  blockedTags: string[];
  /** All topics in the news, for blocking more of them. */
  discoveredTags: string[];
  showPaywalled: boolean;
}

export interface NewsCalls {
  /** `forYou` is news about the stocks that the member follows. */
  'POST newsfeed/RetrieveLatestNews': { data: Feed['data']; answer: Feed['answer'] & { forYou: NewsItemRecord[] } };
  /** The same for visitors. */
  'POST newsfeed/LoggedOutRetrieveLatestNews': Feed;
  /** Open to visitors too, because members share articles. */
  'POST newsfeed/RetrieveNewsItem': { data: { urlSha1: string }; answer: { item: NewsItemRecord } };
  /** `remove` undoes the interaction. */
  'POST newsfeed/AddOrModifyNewsUserInteraction': {
    data: { urlSha1: string; interactionType: 'SHARE' | 'CLICK' | 'DISABLE'; remove?: boolean };
    answer: { success: true };
  };
  'POST newsfeed/AddOrModifyNewsSourceBlock': { data: { sourceName: string; remove: boolean }; answer: object };
  'POST newsfeed/AddOrModifyNewsTagBlock': { data: { tag: string; remove: boolean }; answer: object };
  'POST newsfeed/AddOrModifyNewsTickerFollow': { data: { ticker: string; remove: boolean }; answer: object };
  /** Decides whether the feed includes articles behind a paywall. */
  'POST newsfeed/ModifyPaywallPreference': { data: { show: boolean }; answer: object };
  'POST newsfeed/GetSettingsAndMore': { answer: NewsSettings };
}
