import { type DashboardRecord, type WidgetKind, widgetKinds, type WidgetType } from '../../../../contract/dashboard.ts';
import type { WidgetEntry } from './widget-entry';

export interface Shown {
  can_change: boolean;
  /** The kinds of cards that members on the free plan also see on this page. */
  basic?: readonly WidgetType[];
}

const kindOf = (type: WidgetType): WidgetKind | undefined => widgetKinds[type];

/**
 * The cards of a dashboard that this member can see. Cards that need a paid plan stay in the record, so that they
 * reappear after an upgrade.
 */
export function entriesOf({ widgets }: DashboardRecord, { can_change, basic = [] }: Shown): WidgetEntry[] {
  return widgets.flatMap((insight) => {
    const kind = kindOf(insight.type);
    if (!kind) return [];
    const { id, sett } = insight;
    if (can_change) return [{ id, insight, large: sett.width === 'LARGE' }];
    const width = basic.includes(insight.type) ? kind.width : kind.free;
    if (!width) return [];
    const large = width === 'LARGE';
    return [{ id, large, insight: large ? { ...insight, sett: { ...sett, width } } : insight }];
  });
}
