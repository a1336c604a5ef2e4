/*
 * Plays the system's search in a browser: indexed items go to local storage, and an opened result
 * reaches listeners as an `open` event.
 */
import { WebPlugin } from '@capacitor/core';
import type { SearchItem } from '../device';
import { setSearchable } from './searchable';
import { phone, setPhone } from './state';

class SystemSearch extends WebPlugin {
  constructor() {
    super();
    const { result } = phone();
    if (result) this.Open(result);
    setPhone({ result: null });
  }

  index = async ({ items }: { items: SearchItem[] }) => setSearchable(items);

  /** Somebody has tapped a result. */
  Open(uri: string): void {
    // The `true` retains the event until somebody listens, which the constructor needs because
    // nobody can listen yet while it runs.
    this.notifyListeners('open', { uri }, true);
  }
}
export const systemSearch = new SystemSearch();

export { systemSearch as SystemSearch };
