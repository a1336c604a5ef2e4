import { type DashboardRecord, type ListedWidget, type WidgetInsight, widgetKinds } from '../../contract/dashboard.ts';
import { refuse } from '../core/errors.ts';
import { type DashboardSeed, ourMain, type StoredDashboard } from '../seed/dashboards.ts';

/** The dashboard that "/dashboard" shows: the one marked `live`, or our layout. */
export const mainOf = ({ dashboards }: DashboardSeed): StoredDashboard =>
  dashboards.find(({ live }) => live) ??
  dashboards.find(({ dashboardName }) => dashboardName === ourMain) ??
  refuse('not found');

/** Whether the member put it together. Our layouts have other names. */
export const isOwn = ({ dashboardName }: DashboardRecord): boolean => dashboardName.startsWith('user_');

const named = ({ dashboards }: DashboardSeed, name: string): StoredDashboard | undefined =>
  dashboards.find(({ dashboardName }) => dashboardName === name);

/** Finds a dashboard by its name or by an earlier one: other tabs and bookmarks still have that. */
export function dashboardOf(member: DashboardSeed, name: string): StoredDashboard | undefined {
  if (name === 'main') return mainOf(member);
  return named(member, name) ?? member.dashboards.findLast(({ formerly }) => formerly?.includes(name));
}

/** The names of the main dashboard and of those that the member created. */
export function dashboardNames(member: DashboardSeed): string[] {
  const main = mainOf(member);
  const others = member.dashboards.filter((record) => isOwn(record) && record !== main);
  return [main, ...others].map(({ dashboardName }) => dashboardName);
}

export function checkFree(member: DashboardSeed, name: string): void {
  if (!name.startsWith('user_') || named(member, name)) refuse('A dashboard with this name already exists');
}

/** Sorts the cards as they are listed. Cards that aren't listed keep their positions, and unknown ones are ignored. */
export function arrange(record: DashboardRecord, listed: readonly ListedWidget[]): void {
  const columns = new Map(listed.map(({ id = '', sett }) => [id, sett?.column]));
  const cards = new Map(record.widgets.map((card) => [card.id, card]));
  const sorted = [...columns].flatMap(([id, column]) => {
    const card = cards.get(id);
    return card ? [column === undefined ? card : { ...card, sett: { ...card.sett, column } }] : [];
  });
  record.widgets = record.widgets.map((card) => (columns.has(card.id) ? (sorted.shift() ?? card) : card));
}

/**
 * For a card that was limited to something that is gone. It shows everything again, so neither the member's name for it
 * nor their goal fits any longer.
 */
export function showAll({ type, sett }: WidgetInsight): void {
  sett.name = widgetKinds[type].name;
  delete sett.customName;
  delete sett.goalAmount;
}
