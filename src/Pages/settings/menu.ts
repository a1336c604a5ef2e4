import person from '@phosphor-icons/core/regular/user-circle.svg';
import gear from '@phosphor-icons/core/regular/gear.svg';
import type { MenuRow } from '../../shared/core/menu';
import { isLoggedIn } from '../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Settings', address: '/settings/main', group: 'top', icon: gear, when: isLoggedIn },
  {
    label: 'Private Information',
    address: '/settings/private-info',
    group: 'settings',
    icon: person,
    when: isLoggedIn,
  },
];
