import type { NewsItemRecord } from '../../contract/news.ts';
import { allNews, publishers } from '../seed/news.ts';
import type { Member } from '../state.ts';

/** The news that a member wants to see. Visitors see everything. */
export const newsFor = (member?: Member): NewsItemRecord[] =>
  allNews().filter(({ url_sha1, source_name, tags }) => {
    if (!member) return true;
    const { news } = member;
    return (
      !news.removed.includes(url_sha1) &&
      !news.sources.includes(source_name) &&
      !tags.some((tag) => news.tags.includes(tag)) &&
      (news.showPaywalled || !publishers[source_name]?.paywall)
    );
  });

/** News about the stocks that the member follows. */
export const newsAbout = (member: Member): NewsItemRecord[] =>
  newsFor(member).filter(({ tags }) => tags.some((tag) => member.news.stocks.includes(tag)));

const page = 10;

/** The items after one that the app has already, even if the member has hidden that one since. */
export function pageOf(
  items: readonly NewsItemRecord[],
  after?: string,
): { latestNews: NewsItemRecord[]; hasMore: boolean } {
  const keys = allNews().map(({ url_sha1 }) => url_sha1);
  const known = keys.indexOf(after ?? '');
  const rest = items.filter(({ url_sha1 }) => keys.indexOf(url_sha1) > known);
  return { latestNews: rest.slice(0, page), hasMore: rest.length > page };
}
