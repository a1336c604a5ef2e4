/*
 * Contributes the card offers row to the `offers` group; `when` receives the function itself, so
 * the check isn't made here.
 */
import card_on from '@phosphor-icons/core/fill/credit-card-fill.svg';
import card from '@phosphor-icons/core/regular/credit-card.svg';
import type { MenuRow } from '../../shared/core/menu';
import { isVelmoraUser } from '../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Card offers',
    address: '/marketplace/cards-for-me',
    group: 'offers',
    icon: card,
    icon_on: card_on,
    when: isVelmoraUser,
  },
];
