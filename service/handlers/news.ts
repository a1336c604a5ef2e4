/*
 * Serves the news feed and keeps each person's choices about it: removed articles, blocked sources
 * and topics, followed stocks and paywalled articles. The calls that change a list check the entry
 * against the known articles or seed data first and then replace the list in self.news. The feed
 * is worked out from those choices on request, so a change shows in the next answer.
 */
import { refuse } from '../core/errors.ts';
import { findArticle, newsAbout, newsFor, pageOf } from '../public/news.ts';
import { on } from '../calls/registry.ts';
import { allNews, publishers, stockNames } from '../seed/news.ts';

/**
 * Returns a new list even if nothing was removed. Adding goes through this first, so adding A to
 * [A, B] gives [B, A] and not a second A.
 */
const without = (list: readonly string[], removed: string): string[] => list.filter((other) => other !== removed);

/** The list with this entry once, or without it. */
const changed = (list: readonly string[], entry: string, remove = false): string[] =>
  remove ? without(list, entry) : [...without(list, entry), entry];

// Only the first page, which is asked for without an article to continue after, has the personal
// selection.
on('POST newsfeed/RetrieveLatestNews', 'self', ({ self, data: { after } }) => ({
  ...pageOf(newsFor(self), after),
  forYou: after ? [] : newsAbout(self),
}));
on('POST newsfeed/LoggedOutRetrieveLatestNews', 'visitor', ({ data: { after } }) => pageOf(newsFor(), after));

on('POST newsfeed/RetrieveNewsItem', 'visitor', ({ data: { urlSha1 } }) => {
  const item = findArticle(urlSha1);
  return item ? { item } : refuse('This article is no longer available.');
});

on('POST newsfeed/AddOrModifyNewsUserInteraction', 'self', ({ self, data: { urlSha1, interactionType, remove } }) => {
  if (!findArticle(urlSha1)) refuse('This article is no longer available.');
  // Other interaction types are accepted but leave nothing behind. With remove set, the article
  // comes back.
  if (interactionType === 'DISABLE') self.news.removed = changed(self.news.removed, urlSha1, remove);
  return { success: true };
});

on('POST newsfeed/AddOrModifyNewsSourceBlock', 'self', ({ self, data: { sourceName, remove } }) => {
  // Object.hasOwn ignores inherited names, so a source called "toString" is refused.
  if (!Object.hasOwn(publishers, sourceName)) refuse('We don’t know this source.');
  self.news.sources = changed(self.news.sources, sourceName, remove);
});

on('POST newsfeed/AddOrModifyNewsTagBlock', 'self', ({ self, data: { tag, remove } }) => {
  if (!allNews().some(({ tags }) => tags.includes(tag))) refuse('We don’t know this topic.');
  self.news.tags = changed(self.news.tags, tag, remove);
});

on('POST newsfeed/AddOrModifyNewsTickerFollow', 'self', ({ self, data: { ticker, remove } }) => {
  if (!Object.hasOwn(stockNames, ticker)) refuse('We don’t know this stock.');
  self.news.stocks = changed(self.news.stocks, ticker, remove);
  // Whoever follows a stock wants its news, even if they have blocked it before.
  if (!remove) self.news.tags = without(self.news.tags, ticker);
});

on('POST newsfeed/ModifyPaywallPreference', 'self', ({ self, data: { show } }) => {
  self.news.showPaywalled = show;
});

// Tickers are also used as tags, so a stock counts as blocked if its ticker is among the blocked
// tags. The follow itself stays in news.stocks.
on('POST newsfeed/GetSettingsAndMore', 'self', ({ self: { news } }) => ({
  // Nothing about a blocked stock is shown. Whoever unblocks it follows it again.
  followedStocks: news.stocks.filter((ticker) => !news.tags.includes(ticker)),
  discoveredStocks: Object.keys(stockNames),
  stockNames,
  blockedSources: news.sources,
  discoveredSources: Object.keys(publishers),
  blockedTags: news.tags,
  discoveredTags: [...new Set(allNews().flatMap(({ tags }) => tags))].sort(),
  showPaywalled: news.showPaywalled,
}));
