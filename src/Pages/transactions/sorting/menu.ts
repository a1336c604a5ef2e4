import folders from '@phosphor-icons/core/regular/folders.svg';
import repeat from '@phosphor-icons/core/regular/repeat.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { isVelmoraUser } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Recurring Transactions',
    address: '/transactions/recurring',
    group: 'wallet',
    icon: repeat,
    when: isVelmoraUser,
  },
  { label: 'Categories', address: '/transactions/categories', group: 'wallet', icon: folders, when: isVelmoraUser },
  { label: 'Labels', address: '/transactions/labels', group: 'wallet', icon: tag, when: isVelmoraUser },
];
