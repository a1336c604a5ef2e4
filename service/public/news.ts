import type { NewsItemRecord } from '../../contract/news.ts';
import { securityOf } from '../accounts/stocks.ts';
import { allNews, publishers, reportsAbout } from '../seed/news.ts';
import { securities } from '../seed/stocks.ts';
import type { Member } from '../state.ts';

/** Whether a member hasn't hidden this article or its source. */
const isWanted = ({ news }: Member, { url_sha1, source_name }: NewsItemRecord): boolean =>
  !news.removed.includes(url_sha1) &&
  !news.sources.includes(source_name) &&
  (news.showPaywalled || !publishers[source_name]?.paywall);

/** The news that a member wants to see. Visitors see everything. */
export const newsFor = (member?: Member): NewsItemRecord[] =>
  allNews().filter(
    (item) => !member || (isWanted(member, item) && !item.tags.some((tag) => member.news.tags.includes(tag))),
  );

/** News about the stocks that the member follows. */
export const newsAbout = (member: Member): NewsItemRecord[] =>
  newsFor(member).filter(({ tags }) => tags.some((tag) => member.news.stocks.includes(tag)));

interface Page {
  latestNews: NewsItemRecord[];
  hasMore: boolean;
}

/**
 * The items after one that the app has already, even if the member has hidden that one since. `all` includes the
 * hidden ones.
 */
export function pageOf(items: readonly NewsItemRecord[], after?: string, all = allNews(), size = 10): Page {
  const keys = all.map(({ url_sha1 }) => url_sha1);
  const known = keys.indexOf(after ?? '');
  const rest = items.filter(({ url_sha1 }) => keys.indexOf(url_sha1) > known);
  return { latestNews: rest.slice(0, size), hasMore: rest.length > size };
}

/**
 * The news on the page of a security. Blocked topics don't matter there: whoever opens the page wants to read about it.
 */
export function newsOf(ticker: string, after?: string, member?: Member): Page {
  const security = securityOf(ticker);
  const all = security ? reportsAbout(security) : [];
  return pageOf(
    all.filter((item) => !member || isWanted(member, item)),
    after,
    all,
    5,
  );
}

/** An article of the feed or of a security's page. */
export const findArticle = (key: string): NewsItemRecord | undefined =>
  [...allNews(), ...securities.flatMap(reportsAbout)].find(({ url_sha1 }) => url_sha1 === key);
