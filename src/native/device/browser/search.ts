import type { Device } from '../device';
import { found } from './life';
import { setSearchable } from './searchable';
import { phone, setPhone } from './state';

export const search: Device['search'] = {
  index: (items) => Promise.resolve(setSearchable(items)),
  onOpen(handle) {
    const { found: waiting } = phone();
    setPhone({ found: null });
    if (waiting) setTimeout(() => handle(waiting));
    return found.add(handle);
  },
};
