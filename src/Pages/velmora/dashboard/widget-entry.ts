import type { WidgetInsight } from '../../../../contract/dashboard.ts';

/** A card as a page shows it. */
export interface WidgetEntry {
  id: string;
  insight: WidgetInsight;
  /** Two columns wide. */
  large: boolean;
}
