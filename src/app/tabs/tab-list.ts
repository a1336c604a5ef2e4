import list_on from '@phosphor-icons/core/fill/list-fill.svg';
import list from '@phosphor-icons/core/regular/list.svg';
import type { MenuRow } from '../../shared/core/menu';
import { pathOf } from '../../shared/core/navigate';
import { topRoutes } from './top-routes';

export interface Tab {
  /** The usual icon, and the one for the current tab. */
  icon: string[];
  text: string;
  text_after?: string;
  /** A path from the app's root. With "/" or "http" at the start it is an address outside the app. */
  route: string;
  hidden?: boolean;
  active?: boolean;
  /** Opened as an address of the older application. */
  redirect?: boolean;
  /** The tab shows the number of unread alerts. */
  badge?: boolean;
}

export interface Holder {
  has_debt: boolean;
  has_transactions: boolean;
}

const alerts = 'timeline?alerts=credit_score';

const texts: Record<string, string> = {
  dashboard: 'dashboard',
  spending: 'spending',
  budget: 'budget',
  transactions: 'transactions',
  'credit-analysis': 'credit analysis',
  timeline: 'timeline',
  'credit-report': 'credit report',
  'credit-analysis?jump_to=simulator': 'simulator',
  'debt-payoff-plan': 'debt payoff',
  'net-worth': 'net worth',
  quillmark: 'quillmark',
  'marketplace/cards-for-me': 'cards',
  [alerts]: 'alerts',
};

const bottom = ['dashboard', 'transactions', 'credit-analysis', 'debt-payoff-plan', 'marketplace/cards-for-me'];

/**
 * The tab for a route. If the menu has no row for it, the tab is hidden but stays in the list, because the bars rely on
 * positions.
 */
function tabOf(route: string, rows: readonly MenuRow[], { has_debt, has_transactions }: Holder): Tab {
  // A route into a part of a page has its own row in the menu, so here the query counts too.
  const named = route.includes('jump_to') ? (address: string) => address : pathOf;
  const row = rows.find(({ address }) => named(address) === `/${named(route)}`);
  const lacks = (route === 'debt-payoff-plan' && !has_debt) || (route === 'transactions' && !has_transactions);
  return {
    icon: row ? [row.icon, row.icon_on ?? row.icon] : [],
    text: texts[route] ?? route,
    route,
    hidden: !row || lacks || !(row.when?.() ?? true),
    badge: route === 'dashboard',
  };
}

export const topTabs = (rows: readonly MenuRow[], holder: Holder): Tab[] =>
  topRoutes.map((route) => tabOf(route, rows, holder));

/** `choice` is the route that the member wants in the second place. "default" and unknown routes change nothing. */
export const bottomTabs = (rows: readonly MenuRow[], holder: Holder, choice = 'default'): Tab[] =>
  bottom.map((route, i) => tabOf(i === 1 && choice in texts ? choice : route, rows, holder));

export const more = (): Tab => ({ icon: [list, list_on], text: 'more', route: 'settings' });

/**
 * How well a tab fits the page: 0 for not at all, 1 for a page above it, 2 for the page itself, and more if the query
 * matches too.
 */
function fit({ route }: Tab, page: string): number {
  const [path, query] = [pathOf(route), route.split('?')[1]];
  if (pathOf(page) !== path) return !query && page.startsWith(`${path}/`) ? 1 : 0;
  const page_query = new URLSearchParams(page.split('?')[1]);
  const tab_query = [...new URLSearchParams(query)];
  return tab_query.every(([name, value]) => page_query.get(name) === value) ? 2 + tab_query.length : 0;
}

/** Marks the one tab that fits the page best. */
export function withActive(tabs: Tab[], page: string): Tab[] {
  const fits = tabs.map((tab) => (tab.hidden ? 0 : fit(tab, page)));
  const best = Math.max(...fits);
  return tabs.map((tab, i) => ({ ...tab, active: best > 0 && i === fits.indexOf(best) }));
}
