import { addressKind } from '../shared/core/address-kind';
import type { SearchItem } from './device';
import coreItems from './spotlight-items.json';

export { coreItems };

/** The address that a result leads to. The list writes addresses in several forms. */
export const itemAddress = (uri: string): string => `/${uri.replace(/^\/?(home\/)?/, '')}`;

/** What the phone's search can find: only rows whose page exists. */
export const searchableItems = (): SearchItem[] =>
  [...coreItems.itemspages, ...coreItems.items]
    .map((item) => ({ ...item, uri: itemAddress(item.uri) }))
    .filter(({ uri }) => addressKind(uri) === 'page');
