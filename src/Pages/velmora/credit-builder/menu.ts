/*
 * Adds the Credit Builder entry to the menu, with hasCreditReport passed uncalled as its
 * condition, so it can be evaluated later.
 */
import builder_on from '@phosphor-icons/core/fill/stairs-fill.svg';
import builder from '@phosphor-icons/core/regular/stairs.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { hasCreditReport } from '../../../shared/session/user-session';

export const menu: MenuRow[] = [
  {
    label: 'Credit Builder',
    address: '/credit-builder',
    group: 'credit',
    icon: builder,
    icon_on: builder_on,
    when: hasCreditReport,
  },
];
