/*
 * Reads the news about one stock, opens its first article and then blocks the source of that
 * article, all as the same member.
 */
import { expect, test } from '@playwright/test';
import { start } from '../sample/test-steps.ts';
import { askAs, memberNamed } from './ask-as.ts';
import './index.ts';

test.beforeEach(() => start('2026-12-24'));

test('an article about a stock has its own page, and its source can be blocked', () => {
  const ask = askAs(memberNamed('member'));
  const news = (after?: string) => ask('POST newsfeed/RetrieveLatestOneTickerNews', { ticker: 'LHSE', after });
  const { latestNews } = news();
  const [first, second] = latestNews;
  if (!first || !second) throw new Error('There is no news');
  expect(ask('POST newsfeed/RetrieveNewsItem', { urlSha1: first.url_sha1 }).item).toEqual(first);

  ask('POST newsfeed/AddOrModifyNewsSourceBlock', { sourceName: first.source_name, remove: false });
  expect(news().latestNews[0]).toEqual(second);
  // The first article is itself hidden by now, yet its hash must still work as the place to
  // continue from.
  expect(news(first.url_sha1).latestNews[0]).toEqual(second);
});
