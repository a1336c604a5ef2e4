import { periodOf } from '../../../../../../contract/periods.ts';
import { getSignOn } from '../../../../../shared/session/user-session';
import type { WidgetService } from '../widget-service';

/**
 * What a card says that has nothing to show. Spending may only be unknown: the member hasn't begun yet, or their paid plan
 * has ended.
 */
export function emptyText(service: WidgetService, nothing: string): string {
  const { last_synced: last, has_transactions } = getSignOn() ?? {};
  if (!has_transactions) return 'No transactions yet.';
  const [period] = service.GetTimePeriod();
  const is_unknown = last && period !== 'ALL_TIME' && periodOf(period, service.today()).from > last;
  return is_unknown ? "The linked accounts weren't updated in this period." : nothing;
}
