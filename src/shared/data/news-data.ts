import type { NewsItemRecord } from '../../../contract/news.ts';
import { API } from '../api/api';
import { ownId } from '../api/own-id';
import { getSignOn, hasSession } from '../session/user-session';

/**
 * Reports which articles readers open and share. The app doesn't wait for the answer, and doesn't say whose shared
 * account is in use.
 */
export async function LogNews(
  { url_sha1 }: Pick<NewsItemRecord, 'url_sha1'>,
  interactionType: 'SHARE' | 'CLICK',
): Promise<void> {
  if (!hasSession() || getSignOn()?.authUser) return;
  const data = { urlSha1: url_sha1, interactionType };
  const options = { events: false, silent: true, ...ownId() } as const;
  await API.fetchV3({
    method: 'POST',
    action: 'newsfeed/AddOrModifyNewsUserInteraction',
    data,
    ...options,
  }).catch(() => undefined);
}
