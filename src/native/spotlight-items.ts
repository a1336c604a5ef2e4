import { addressKind } from '../shared/core/address-kind';
import type { SearchItem } from './device';
import coreItems from './spotlight-items.json';

export { coreItems };

/** Where a result leads, however it was written. */
export const itemAddress = (uri: string): string => `/${uri.replace(/^\/?(home\/)?/, '')}`;

/** What the phone's search is to know: only rows whose page is there. */
export const searchableItems = (): SearchItem[] =>
  [...coreItems.itemspages, ...coreItems.items]
    .map((item) => ({ ...item, uri: itemAddress(item.uri) }))
    .filter(({ uri }) => addressKind(uri) === 'page');
