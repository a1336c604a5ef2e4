/*
 * Gives one label and icon two addresses with opposite conditions, so that exactly one of the rows
 * applies, whoever is using the app.
 */
import shield from '@phosphor-icons/core/regular/shield-check.svg';
import type { MenuRow } from '../../shared/core/menu';
import { isVelmoraUser } from '../../shared/session/user-session';

const row = { label: 'Car Insurance', group: 'offers', icon: shield } as const;

/** For visitors only: members have personal offers instead. */
export const menu: MenuRow[] = [
  { ...row, address: '/marketplace/car-insurance-for-me', when: isVelmoraUser },
  { ...row, address: '/cheap-car-insurance', when: () => !isVelmoraUser() },
];
