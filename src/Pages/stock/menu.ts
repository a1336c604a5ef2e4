/*
 * Leaves this area without menu rows, as a typed empty list.
 */
import type { MenuRow } from '../../shared/core/menu';

export const menu: MenuRow[] = [];
