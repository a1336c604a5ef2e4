import { isNativeApp } from '../../shared/util/platform';
import * as storage from '../app-storage';
import { Device } from '../device';
import { waitingPayload } from '../waiting-payload';

const found = waitingPayload<string>('search result');

export const SaveSpotlightPayload = found.save;
export const TakeSpotlightPayload = found.take;
export const ClearSpotlightPayload = found.clear;

const indexed = 'spotlight_indexed';

/** Tells the phone's own search what there is in the app, once for each list. */
export async function IndexSpotlight(): Promise<void> {
  if (!isNativeApp()) return;
  const { coreItems, searchableItems } = await import('../spotlight-items');
  if ((await storage.get(indexed).catch(() => null)) === coreItems.lastUpdatedDate) return;
  await Device.search.index(searchableItems());
  await storage.set(indexed, coreItems.lastUpdatedDate);
}
