import type { TimelineEventRecord, TimelineEvents } from '../../../../contract/report.ts';
import { isRead } from '../../../shared/timeline/event-texts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import type { UpgradePrices } from '../../../shared/plans/plan-prices';
import { priceText } from '../../../shared/plans/plan-prices';
import { isMonth } from '../../../shared/plans/price-texts';
import { dayOf, formatMonth } from '../../../shared/util/dates';

/** Loads a page of events. The category "unconfirmed" leaves out events that the member has already answered. */
export async function GetAlerts(keys: string[], offset: number, limit: number): Promise<TimelineEvents> {
  const unread = keys.includes('unconfirmed');
  const newcategories = keys.filter((key) => key !== 'unconfirmed');
  const filter = { unread, ...((newcategories.length || !unread) && { newcategories }) };
  return accepted(await API.fetch({ data: { action: 'get-timeline-events', limit, offset, ...filter }, silent: true }));
}

/** An event with additional data for the list. */
export type ListedEvent = TimelineEventRecord & {
  /** The name of the month, if this is the month's first event. */
  event_date?: string;
  hide?: boolean;
  isExpand?: boolean;
};

/** The heading for events that the credit bureau reports without a date. */
const undated = 'Without a Date';

/** Adds the headings of the months. New events can shift the pages, so duplicates are removed. */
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

/** Whether "confirm all" includes the event. It leaves out events that the member has reported as wrong. */
export const waits = (event: TimelineEventRecord): boolean => !isRead(event) && !event.accurate;

/** The reason for members on the free plan to upgrade. It depends on their offer. */
export function upgradeText({ upgradePlans, is_qf_premium_annual }: UpgradePrices): string {
  const { price } = upgradePlans.QUILLFIN_PREMIUM;
  const gain =
    'get access to all types of alerts, including transaction alerts, identity protection alerts, dark web alerts, credit lock alerts, and more.';
  if (price.freeTrial) {
    const duration = isMonth(price) ? 'one month' : '7-day';
    return `Upgrade to Quillfin Premium with a ${duration} free trial and ${gain}`;
  }
  const terms = price.save ? ` (${price.save}% off)` : ' (billed annually)';
  const cost = price.introOffer
    ? `${priceText(price.introPrice)} for the first month`
    : `${priceText(price.effectivePrice)} per month${is_qf_premium_annual ? terms : ''}`;
  return `Upgrade to Quillfin Premium for only ${cost} and ${gain}`;
}

/** An offer appears after the second event, and then after every 30 more. */
export const offersAfter = (place: number): boolean => place === 1 || (place > 1 && (place - 1) % 30 === 0);
