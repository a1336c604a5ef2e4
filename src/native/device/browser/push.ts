import type { Device } from '../device';
import { paused, received, tapped } from './life';
import { Listeners } from './listeners';
import { ask } from './panel';
import { phone, setPhone } from './state';

const tokens = new Listeners<string>();

export const push: Device['push'] = {
  permission: () => Promise.resolve(phone().notifications),
  async ask() {
    if (phone().notifications === 'prompt') {
      const pressed = await paused(() =>
        ask({ title: 'Allow Quillfin to send you notifications?', actions: ["Don't allow", 'Allow'] }),
      );
      setPhone({ notifications: pressed === 'Allow' ? 'granted' : 'denied' });
    }
    return phone().notifications === 'granted' ? 'granted' : 'denied';
  },
  register() {
    const { token } = phone();
    setPhone({ token });
    setTimeout(() => tokens.tell(token));
    return Promise.resolve();
  },
  onToken: (handle) => tokens.add(handle),
  onFailure: () => Promise.resolve(() => undefined),
  onReceived: (handle) => received.add(handle),
  onTapped(handle) {
    const { tapped: waiting } = phone();
    setPhone({ tapped: null });
    if (waiting) setTimeout(() => handle(waiting));
    return tapped.add(handle);
  },
  badge: (badge) => Promise.resolve(setPhone({ badge })),
  clear: () => Promise.resolve(setPhone({ arrived: [] })),
};
