/*
 * Exercises the tab lists, the marking of the current tab and the scrolling of the strip as plain
 * functions, without rendering a component. Menu rows are built from bare addresses, and a tab
 * counts as shown when it isn't hidden. Expected labels are therefore what a member would read, in
 * bar order.
 */
import { expect, it } from 'vitest';
import type { MenuRow } from '../../shared/core/menu';
import { scrollFor } from './strip';
import { bottomTabs, more, topTabs, withActive } from './tab-list';
import { topRoutes } from './top-routes';
import { relabelled } from './velmora-tabs-mobile';

const row = (address: string): MenuRow => ({ label: '', address, group: 'top', icon: 'i' });
/**
 * The cards route is added by hand because only the bottom bar has it.
 */
const rows = [...topRoutes, 'marketplace/cards-for-me'].map((route) => row(`/${route}`));
const all = { has_debt: true, has_transactions: true };
const shown = (tabs: { hidden?: boolean; text: string; text_after?: string }[]) =>
  tabs.filter(({ hidden }) => !hidden).map(({ text, text_after = '' }) => `${text} ${text_after}`.trim());

it.each([
  { holder: all, bar: ['dashboard', 'transactions', 'credit analysis', 'debt payoff', 'more'] },
  { holder: { ...all, has_debt: false }, bar: ['dashboard', 'transactions', 'credit analysis', 'cards', 'more'] },
  { holder: all, choice: 'budget', bar: ['dashboard', 'budget', 'credit analysis', 'debt payoff', 'more'] },
  { holder: all, choice: 'default', built: ['dashboard', 'marketplace/cards-for-me'], bar: ['dashboard', 'more'] },
])('at the bottom: $bar', ({ holder, choice, built, bar }) => {
  // With `built`, the menu has just those rows. The other tabs are hidden but keep their
  // positions, which `relabelled` needs because it changes tabs by index.
  const tabs = bottomTabs(built?.map((route) => row(`/${route}`)) ?? rows, holder, choice);
  expect(shown(relabelled([...tabs, more()], holder.has_debt))).toEqual(bar);
});

it('a part of a page has a tab once it has a row in the menu', () => {
  const texts = (addresses: string[]) => shown(topTabs(addresses.map(row), all));
  expect(texts(['/credit-analysis'])).toEqual(['credit analysis']);
  expect(texts(['/credit-analysis?jump_to=simulator'])).toContain('simulator');
});

// With the simulator query two tabs share the path: the plain one scores 2, the one whose query
// matches scores 3 and wins. A page below a tab, such as the merchants, scores 1, which is enough
// when nothing fits better.
it.each([
  ['credit-analysis', 'credit analysis'],
  ['credit-analysis?jump_to=simulator&ts=1', 'simulator'],
  ['transactions/merchants?page=2', 'transactions'],
  ['transactions-of-others', undefined],
  ['', undefined],
])('on "%s" the current tab is %s', (page, text) => {
  const active = withActive(topTabs(rows, all), page).filter((tab) => tab.active);
  expect(active.map((tab) => tab.text)).toEqual(text ? [text] : []);
});

// First case: the tab ends at 600, so the strip moves to 600 - 300 + 48 = 348. Third case: 5 - 48
// is negative, so it stops at 0.
it.each([
  { tab: { left: 500, width: 100 }, from: 0, to: 348 },
  { tab: { left: 100, width: 100 }, from: 200, to: 52 },
  { tab: { left: 5, width: 100 }, from: 60, to: 0 },
  { tab: { left: 100, width: 100 }, from: 20, to: 20 },
])('a strip of 300 at $from moves to $to for the tab at $tab.left', ({ tab, from, to }) =>
  expect(scrollFor({ left: from, width: 300 }, tab)).toBe(to),
);
