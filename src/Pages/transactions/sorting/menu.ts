/*
 * Supplies five menu rows for the 'wallet' group. The conditions are handed over as functions and
 * not called here, so whoever reads the rows decides when to ask them. Recurring transactions need
 * only isVelmoraUser, while the other four also need mayEdit.
 */
import folders from '@phosphor-icons/core/regular/folders.svg';
import repeat from '@phosphor-icons/core/regular/repeat.svg';
import rules from '@phosphor-icons/core/regular/sliders-horizontal.svg';
import tag from '@phosphor-icons/core/regular/tag.svg';
import upload from '@phosphor-icons/core/regular/upload-simple.svg';
import type { MenuRow } from '../../../shared/core/menu';
import { isVelmoraUser, mayEdit } from '../../../shared/session/user-session';

/** Guests who may change nothing on a shared account don't need these pages. */
const isEditor = (): boolean => isVelmoraUser() && mayEdit();

/**
 * The addresses repeat the paths in routes.ts with a leading slash, so a path that changes there
 * has to change here too.
 */
export const menu: MenuRow[] = [
  {
    label: 'Recurring Transactions',
    address: '/transactions/recurring',
    group: 'wallet',
    icon: repeat,
    when: isVelmoraUser,
  },
  { label: 'Categories', address: '/transactions/categories', group: 'wallet', icon: folders, when: isEditor },
  { label: 'Rules', address: '/transactions/rules', group: 'wallet', icon: rules, when: isEditor },
  { label: 'Labels', address: '/transactions/labels', group: 'wallet', icon: tag, when: isEditor },
  { label: 'Import Transactions', address: '/transactions/import', group: 'wallet', icon: upload, when: isEditor },
];
