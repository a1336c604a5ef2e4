import { addressKind } from '../shared/core/address-kind';
import coreItems from './spotlight-items.json';

export { coreItems };

/** Where a result leads, however it was written. */
export const itemAddress = (uri: string): string => `/${uri.replace(/^\/?(home\/)?/, '')}`;

/** What the phone's search is to know: only rows whose page is there. */
export const searchableItems = () =>
  [...coreItems.itemspages, ...coreItems.items].filter(({ uri }) => addressKind(itemAddress(uri)) === 'page');
