import { isNativeApp } from '../../shared/util/platform';
import * as storage from '../app-storage';
import { Device } from '../device';
import { waitingPayload } from '../waiting-payload';

const waiting = waitingPayload<string>('search result');

export const SaveSpotlightPayload = waiting.save;
export const TakeSpotlightPayload = waiting.take;
export const ClearSpotlightPayload = waiting.clear;

const indexed = 'spotlight_indexed';

/** Tells the phone's own search which pages the app has, once for each version of the list. */
export async function IndexSpotlight(): Promise<void> {
  if (!isNativeApp()) return;
  const { coreItems, searchableItems } = await import('../spotlight-items');
  if ((await storage.get(indexed).catch(() => null)) === coreItems.lastUpdatedDate) return;
  await Device.search.index(searchableItems());
  await storage.set(indexed, coreItems.lastUpdatedDate);
}
