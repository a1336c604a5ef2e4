import { type DashboardRecord, type WidgetKind, widgetKinds, type WidgetType } from '../../../../contract/dashboard.ts';
import type { WidgetEntry } from './widget-entry';

export interface Shown {
  can_change: boolean;
  /** Kinds that this page shows to members on the free plan too. */
  basic?: readonly WidgetType[];
}

const kindOf = (type: WidgetType): WidgetKind | undefined => widgetKinds[type];

/** The cards of a dashboard that this member sees. The record itself stays as it is: the paid cards wait in it. */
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
