/*
 * Describes the menu entry for Identity Protection; isVelmoraUser is passed as a function, not
 * called here, so its answer isn't fixed at import.
 */
import shield_on from '@phosphor-icons/core/fill/shield-check-fill.svg';
import shield from '@phosphor-icons/core/regular/shield-check.svg';
import type { MenuRow } from '../../shared/core/menu';
import { isVelmoraUser } from '../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Identity Protection',
    address: '/identity-protection',
    group: 'identity',
    icon: shield,
    icon_on: shield_on,
    when: isVelmoraUser,
  },
];
