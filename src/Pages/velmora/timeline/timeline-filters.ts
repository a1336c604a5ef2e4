import { toggleItem } from '../../../shared/util/objects';
export interface TimelineFilter {
  /** The name in the address. */
  key: string;
  value: string;
  with_all: boolean;
  /** The service's names for the category, if they differ. */
  keys?: string[];
}

const unconfirmed = 'unconfirmed';

export const filters: TimelineFilter[] = [
  { key: unconfirmed, value: 'Unconfirmed', with_all: false },
  { key: 'credit_score', value: 'Credit Score', with_all: true },
  { key: 'accounts', value: 'Accounts', with_all: true, keys: ['financial'] },
  { key: 'public_records', value: 'Public Records', with_all: true },
  { key: 'personal_info', value: 'Personal Info', with_all: true },
  { key: 'spending', value: 'Spending', with_all: true },
  { key: 'other', value: 'Other', with_all: true },
];

/**
 * The selected filters in the address. By default, these are the unconfirmed events. A list with only unknown names
 * selects nothing.
 */
export function getSelectFiltersFromQuery({ alerts }: { alerts?: string }): string[] {
  if (!alerts || alerts === unconfirmed) return [unconfirmed];
  if (alerts === 'all') return ['all'];
  return [...new Set(alerts.split(','))].filter((part) => filters.some(({ key }) => key === part));
}

/** The selection in the format of the address. */
export const queryOf = (selected: readonly string[]): string => selected.join(',') || 'none';

/** Selects or deselects a filter. "All" and "Unconfirmed" can't be combined with others. */
export function toggled(selected: readonly string[], key: string): string[] {
  if (key === 'all' || key === unconfirmed) return [key];
  const others = selected.filter((entry) => entry !== 'all' && entry !== unconfirmed);
  return toggleItem(others, key);
}

/** The categories to request from the service. */
export function categoriesOf(selected: readonly string[]): string[] {
  const rows = filters.filter((row) => (selected.includes('all') ? row.with_all : selected.includes(row.key)));
  return rows.flatMap(({ key, keys }) => keys ?? key);
}
