/** The periods that the filter offers. */
export const dateDropDownOptions = [
  { slug: 'all-time', title: 'All Time' },
  { slug: 'this-month', title: 'This Month' },
  { slug: 'last-month', title: 'Last Month' },
  { slug: 'last-3-months', title: 'Last 3 Months' },
  { slug: 'this-year', title: 'This Year' },
  { slug: 'last-year', title: 'Last Year' },
  { slug: 'custom', title: 'Custom' },
] as const;

const dayOf = (date: Date): string => date.toISOString().slice(0, 10);

/**
 * The first and last day of a period; empty if it is open. Future days are included, because there are planned
 * transactions.
 */
export function periodOf(name: string, today: string): [from: string, to: string] {
  const [year = 0, month = 1] = today.split('-').map(Number);
  // UTC has no daylight saving time, so each day is 24 hours long.
  const months = (first: number, behind: number): [string, string] => [
    dayOf(new Date(Date.UTC(year, month - 1 + first, 1))),
    dayOf(new Date(Date.UTC(year, month - 1 + behind, 0))),
  ];
  switch (name) {
    case 'this-month':
      return months(0, 1);
    case 'last-month':
      return months(-1, 0);
    case 'last-3-months':
      return months(-2, 1);
    case 'this-year':
      return [`${year}-01-01`, `${year}-12-31`];
    case 'last-year':
      return [`${year - 1}-01-01`, `${year - 1}-12-31`];
    default:
      return ['', ''];
  }
}
