import type { WidgetInsight } from '../../../../contract/dashboard.ts';

/** A card on a page. */
export interface WidgetEntry {
  id: string;
  insight: WidgetInsight;
  /** The card is two columns wide. */
  large: boolean;
}
