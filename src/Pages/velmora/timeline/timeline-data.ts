import type { TimelineEventRecord, TimelineEvents } from '../../../../contract/report.ts';
import { isRead } from '../../../shared/timeline/event-texts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import type { UpgradePrices } from '../../../shared/plans/plan-prices';
import { centsOf, priceText } from '../../../shared/plans/plan-prices';
import { dayOf, formatMonth } from '../../../shared/util/dates';

/** A page of events. "unconfirmed" among the categories leaves out what the member has seen to. */
export async function GetAlerts(keys: string[], offset: number, limit: number): Promise<TimelineEvents> {
  const unread = keys.includes('unconfirmed');
  const newcategories = keys.filter((key) => key !== 'unconfirmed');
  const wanted = { limit, offset, unread, ...((newcategories.length || !unread) && { newcategories }) };
  return accepted(await API.fetch({ data: { action: 'get-timeline-events', ...wanted }, silent: true }));
}

/** An event in the list, with what the list knows of it. */
export type ListedEvent = TimelineEventRecord & {
  /** It opens a new month. */
  event_date?: string;
  hide?: boolean;
  isExpand?: boolean;
};

/** Above those that the bureau reports without a day. */
const undated = 'Without a Date';

/** Each month is named once. None comes twice, even when new events have moved the others on between two pages. */
export function listed(events: readonly ListedEvent[]): ListedEvent[] {
  const ids = new Set<string>();
  let month = '';
  return events.flatMap((event) => {
    if (ids.has(event.eventId)) return [];
    ids.add(event.eventId);
    const date = dayOf(new Date(event.updatedDate ?? event.insertionTs));
    const before = month;
    month = event.other ? undated : `${formatMonth(date)} ${date.slice(0, 4)}`;
    return [{ ...event, event_date: month === before ? undefined : month }];
  });
}

/** What "confirm all" is about: who said that an event is wrong hasn't changed their mind. */
export const waits = (event: TimelineEventRecord): boolean => !isRead(event) && !event.accurate;

/** Why a member of the free plan should upgrade, by what they are offered. */
export function upgradeText({ upgradePlans, is_qf_premium_annual }: UpgradePrices): string {
  const { price } = upgradePlans.QUILLFIN_PREMIUM;
  const gain =
    'get access to all types of alerts, including transaction alerts, identity protection alerts, dark web alerts, credit lock alerts, and more.';
  if (price.freeTrial) {
    const duration = price.freeTrialDurationInDays === 7 ? '7-day' : 'one month';
    return `Upgrade to Quillfin Premium with a ${duration} free trial and ${gain}`;
  }
  const shown = (amount: typeof price.listPrice): string => priceText(centsOf(amount));
  const terms = price.save ? ` (${price.save}% off)` : ' (billed annually)';
  const cost = price.introOffer
    ? `${shown(price.introPrice)} for the first month`
    : `${shown(price.effectivePrice)} per month${is_qf_premium_annual ? terms : ''}`;
  return `Upgrade to Quillfin Premium for only ${cost} and ${gain}`;
}

/** After the second event, and then after each thirty more. */
export const offersAfter = (place: number): boolean => place === 1 || (place > 1 && (place - 1) % 30 === 0);
