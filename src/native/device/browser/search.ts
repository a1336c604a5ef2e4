import type { Device } from '../device';
import { results } from './life';
import { setSearchable } from './searchable';
import { phone, setPhone } from './state';

export const search: Device['search'] = {
  index: (items) => Promise.resolve(setSearchable(items)),
  onOpen(handle) {
    const { result } = phone();
    setPhone({ result: null });
    if (result) setTimeout(() => handle(result));
    return results.add(handle);
  },
};
