import {
  type WidgetGroup,
  type WidgetInsight,
  type WidgetKind,
  widgetKinds,
  type WidgetType,
} from '../../../../../../contract/dashboard.ts';

export interface CatalogueEntry {
  type: WidgetType;
  name: string;
}

const order: WidgetGroup[] = [
  'Spending & Income',
  'Credit',
  'Accounts & Debt',
  'Alerts',
  'Investments',
  'Identity & Other',
];
const spending: WidgetGroup[] = ['Spending & Income', 'Accounts & Debt'];
const kinds = Object.entries(widgetKinds) as [WidgetType, WidgetKind][];

/** The cards that can be added to a dashboard. Cards without settings can only be added once. */
export function catalogue(
  dashboard: string,
  placed: readonly Pick<WidgetInsight, 'type'>[],
): { heading: WidgetGroup; entries: CatalogueEntry[] }[] {
  const has = new Set(placed.map(({ type }) => type));
  const headings = dashboard === 'spendinginsights' ? spending : order;
  return headings
    .map((heading) => ({
      heading,
      entries: kinds
        .filter(([type, kind]) => kind.group === heading && !(kind.once && has.has(type)))
        // This is the same card under a second key, which is only for dashboards that already have it.
        .filter(([type]) => type !== '#IDENTITY_PROTECTION_SUMMARY')
        .map(([type, { name }]) => ({ type, name })),
    }))
    .filter(({ entries }) => entries.length);
}
