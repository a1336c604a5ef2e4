/*
 * Adds the Quillmark entry to the credit group of the menu, with hasCreditReport as its condition
 * and a filled icon as icon_on.
 */
import seal_on from '@phosphor-icons/core/fill/seal-check-fill.svg';
import seal from '@phosphor-icons/core/regular/seal-check.svg';
import type { MenuRow } from '../../shared/core/menu';
import { hasCreditReport } from '../../shared/session/user-session';

export const menu: MenuRow[] = [
  { label: 'Quillmark', address: '/quillmark', group: 'credit', icon: seal, icon_on: seal_on, when: hasCreditReport },
];
