/*
 * Sends a member's choices about the news feed to the server, one POST per choice. Each function
 * passes the answer through `accepted` and returns nothing, so a caller learns of success by the
 * promise being fulfilled.
 */
import type { NewsItemRecord } from '../../../contract/news.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';

// What members want to see in their feed. `remove` undoes a call. The caller shows any error next to what was tapped.
const options = { method: 'POST', events: false } as const;

/**
 * The interaction type is `DISABLE` in both directions. `remove` alone tells whether the item is
 * hidden or brought back.
 */
export async function RemoveNews({ url_sha1 }: NewsItemRecord, remove: boolean): Promise<void> {
  const data = { urlSha1: url_sha1, interactionType: 'DISABLE', remove } as const;
  accepted(await API.fetchV3({ action: 'newsfeed/AddOrModifyNewsUserInteraction', data, ...options }));
}

export async function BlockSource(sourceName: string, remove: boolean): Promise<void> {
  accepted(
    await API.fetchV3({ action: 'newsfeed/AddOrModifyNewsSourceBlock', data: { sourceName, remove }, ...options }),
  );
}

export async function BlockTag(tag: string, remove: boolean): Promise<void> {
  accepted(await API.fetchV3({ action: 'newsfeed/AddOrModifyNewsTagBlock', data: { tag, remove }, ...options }));
}

/**
 * Upper case makes "abc" and "ABC" the same ticker.
 */
export async function FollowStock(name: string, remove: boolean): Promise<void> {
  const data = { ticker: name.toUpperCase(), remove };
  accepted(await API.fetchV3({ action: 'newsfeed/AddOrModifyNewsTickerFollow', data, ...options }));
}

/**
 * There is no `remove` here, because `show` states the wanted setting itself.
 */
export async function ShowPaywallsArticles(show: boolean): Promise<void> {
  accepted(await API.fetchV3({ action: 'newsfeed/ModifyPaywallPreference', data: { show }, ...options }));
}
