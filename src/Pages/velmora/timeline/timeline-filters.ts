export interface TimelineFilter {
  /** As the address has it. */
  key: string;
  value: string;
  with_all: boolean;
  /** The service's categories, where they have another name. */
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

/** Without a word in the address: what waits for the member. A list of names that nobody knows selects nothing. */
export function getSelectFiltersFromQuery({ alerts }: { alerts?: string }): string[] {
  if (!alerts || alerts === unconfirmed) return [unconfirmed];
  if (alerts === 'all') return ['all'];
  return [...new Set(alerts.split(','))].filter((part) => filters.some(({ key }) => key === part));
}

/** The same selection for the address. */
export const queryOf = (selected: readonly string[]): string => selected.join(',') || 'none';

/** "All" and "Unconfirmed" stand alone; the others add up. */
export function toggled(selected: readonly string[], key: string): string[] {
  if (key === 'all' || key === unconfirmed) return [key];
  const others = selected.filter((one) => one !== 'all' && one !== unconfirmed);
  return others.includes(key) ? others.filter((one) => one !== key) : [...others, key];
}

/** What the service is asked for. */
export function categoriesOf(selected: readonly string[]): string[] {
  const wanted = filters.filter((row) => (selected.includes('all') ? row.with_all : selected.includes(row.key)));
  return wanted.flatMap(({ key, keys }) => keys ?? key);
}
