/*
 * Saves a member's feed preferences, one POST request per function. Apart from the paywall call,
 * the same function both makes a change and takes it back, depending on `remove`. `once` is spread
 * last into each request, and a rejection by the API passes on to the caller.
 */
import type { NewsItemRecord } from '../../../contract/news.ts';
import { API } from '../api/api';
import type { Once } from '../change/change';

// What members want to see in their feed. `remove` undoes a call.
const post = { method: 'POST' } as const;

export async function RemoveNews({ url_sha1 }: NewsItemRecord, remove: boolean, once: Once): Promise<void> {
  const data = { urlSha1: url_sha1, interactionType: 'DISABLE', remove } as const;
  await API.fetchV3({ ...post, action: 'newsfeed/AddOrModifyNewsUserInteraction', data, ...once });
}

export async function BlockSource(sourceName: string, remove: boolean, once: Once): Promise<void> {
  const data = { sourceName, remove };
  await API.fetchV3({ ...post, action: 'newsfeed/AddOrModifyNewsSourceBlock', data, ...once });
}

export async function BlockTag(tag: string, remove: boolean, once: Once): Promise<void> {
  await API.fetchV3({ ...post, action: 'newsfeed/AddOrModifyNewsTagBlock', data: { tag, remove }, ...once });
}

/**
 * The ticker is sent in upper case, so "abc" and "ABC" follow the same stock.
 */
export async function FollowStock(name: string, remove: boolean, once: Once): Promise<void> {
  const data = { ticker: name.toUpperCase(), remove };
  await API.fetchV3({ ...post, action: 'newsfeed/AddOrModifyNewsTickerFollow', data, ...once });
}

/**
 * Works the other way round from `remove`. The news box passes its undo flag as `show`: blocking
 * sends false, and undoing sends true.
 */
export async function ShowPaywallsArticles(show: boolean, once: Once): Promise<void> {
  await API.fetchV3({ ...post, action: 'newsfeed/ModifyPaywallPreference', data: { show }, ...once });
}
