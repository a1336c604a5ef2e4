import { periodOf } from '../../../../../../contract/periods.ts';
import { getSignOn } from '../../../../../shared/session/user-session';
import type { WidgetService } from '../widget-service';

/** What a card says that has nothing to show. After the end of a paid plan, spending may only be unknown. */
export function emptyText(service: WidgetService, nothing: string): string {
  const last = getSignOn()?.last_synced;
  const [period] = service.GetTimePeriod();
  const is_unknown = last && period !== 'ALL_TIME' && periodOf(period, service.today()).from > last;
  return is_unknown ? "The linked accounts weren't updated in this period." : nothing;
}
