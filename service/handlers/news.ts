import { refuse } from '../core/errors.ts';
import { findArticle, newsAbout, newsFor, pageOf } from '../public/news.ts';
import { on } from '../calls/registry.ts';
import { allNews, publishers, stockNames } from '../seed/news.ts';

const self = { by: 'self', plan: 'basic' } as const;
const visitor = { by: 'visitor', plan: 'basic' } as const;

const without = (list: readonly string[], removed: string): string[] => list.filter((other) => other !== removed);

/** The list with this entry once, or without it. */
const changed = (list: readonly string[], entry: string, remove = false): string[] =>
  remove ? without(list, entry) : [...without(list, entry), entry];

on(
  'POST newsfeed/RetrieveLatestNews',
  ({ self, data: { after } }) => ({
    ...pageOf(newsFor(self), after),
    forYou: after ? [] : newsAbout(self),
  }),
  self,
);
on('POST newsfeed/LoggedOutRetrieveLatestNews', ({ data: { after } }) => pageOf(newsFor(), after), visitor);

on(
  'POST newsfeed/RetrieveNewsItem',
  ({ data: { urlSha1 } }) => {
    const item = findArticle(urlSha1);
    return item ? { item } : refuse('This article is no longer available.');
  },
  visitor,
);

on(
  'POST newsfeed/AddOrModifyNewsUserInteraction',
  ({ self, data: { urlSha1, interactionType, remove } }) => {
    if (!findArticle(urlSha1)) refuse('This article is no longer available.');
    if (interactionType === 'DISABLE') self.news.removed = changed(self.news.removed, urlSha1, remove);
    return { success: true };
  },
  self,
);

on(
  'POST newsfeed/AddOrModifyNewsSourceBlock',
  ({ self, data: { sourceName, remove } }) => {
    if (!Object.hasOwn(publishers, sourceName)) refuse('We don’t know this source.');
    self.news.sources = changed(self.news.sources, sourceName, remove);
    return {};
  },
  self,
);

on(
  'POST newsfeed/AddOrModifyNewsTagBlock',
  ({ self, data: { tag, remove } }) => {
    if (!allNews().some(({ tags }) => tags.includes(tag))) refuse('We don’t know this topic.');
    self.news.tags = changed(self.news.tags, tag, remove);
    return {};
  },
  self,
);

on(
  'POST newsfeed/AddOrModifyNewsTickerFollow',
  ({ self, data: { ticker, remove } }) => {
    if (!Object.hasOwn(stockNames, ticker)) refuse('We don’t know this stock.');
    self.news.stocks = changed(self.news.stocks, ticker, remove);
    // Whoever follows a stock wants its news, even if they have blocked it before.
    if (!remove) self.news.tags = without(self.news.tags, ticker);
    return {};
  },
  self,
);

on(
  'POST newsfeed/ModifyPaywallPreference',
  ({ self, data: { show } }) => {
    self.news.showPaywalled = show;
    return {};
  },
  self,
);

on(
  'POST newsfeed/GetSettingsAndMore',
  ({ self: { news } }) => ({
    // Nothing about a blocked stock is shown. Whoever unblocks it follows it again.
    followedStocks: news.stocks.filter((ticker) => !news.tags.includes(ticker)),
    discoveredStocks: Object.keys(stockNames),
    stockNames,
    blockedSources: news.sources,
    discoveredSources: Object.keys(publishers),
    blockedTags: news.tags,
    discoveredTags: [...new Set(allNews().flatMap(({ tags }) => tags))].sort(),
    showPaywalled: news.showPaywalled,
  }),
  self,
);
