/*
 * Makes the alerts of a member's timeline. Every alert is put together by event, which adds an id,
 * a time and default buttons to the fields that a caller gives. seedEvents writes the first list
 * from the accounts in the report, while the smaller builders make a single alert for a given day
 * and leave it to the caller to store it. tellOfMerchant and the variants change the events of a
 * member in place. The newest alert comes first, by insertionTs, so code that adds one has to keep
 * that order.
 */
import type { TimelineEventRecord } from '../../contract/report.ts';
import { shiftMonths } from '../../contract/days.ts';
import { dayFromNow, monthFromNow, showDay } from '../core/clock.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { dayOf, expenses } from '../figures/spending.ts';
import type { Account, Holder } from '../records/money-records.ts';

export interface TimelineSeed {
  events: TimelineEventRecord[];
  timelineOverlayFlag: boolean;
  timelineCreditScoreFlag: string;
}

/**
 * The four picked fields are required because event has no default for them. All others are
 * optional and replace the default when given.
 */
type EventFields = Pick<TimelineEventRecord, 'category' | 'eventType' | 'title' | 'description'> &
  Partial<TimelineEventRecord>;

/** The alerts about changes in the report, the newest first. */
export function seedEvents(records: Account[], more: TimelineEventRecord[]): TimelineEventRecord[] {
  // The name must match exactly, and the first match wins. A missing account stops the seeding
  // with an error, so the records have to include Ridgeline Recovery, Pinecrest Collections and
  // Summit Personal Loan.
  const named = (name: string): Account => {
    const record = records.find(({ accountName }) => accountName === name);
    if (!record) throw new Error(`No account "${name}"`);
    return record;
  };
  const about = (name: string, code: string) => ({
    id: named(name).tradeLineLogicalId,
    link: `<span hm-tap="${code}">${name}</span>`,
  });
  // showMoney takes cents, so the amount from the record goes through centsOf first.
  const pastDue = (name: string): string => showMoney(centsOf(named(name).amountPastDue));
  const collection = about('Ridgeline Recovery', 'OPEN_COLLECTION');
  // Unlike the accounts looked up by name, this one may be missing. The alert about it is then
  // left out.
  const own = records.find((record) => record.isCreditBuilderReportAccount);
  const paid = about('Pinecrest Collections', 'CLOSED_COLLECTION');

  // The order written here doesn't matter, since the sort at the end decides: the collection from
  // 14 months ago stands before our own account from 6 months ago but ends up after it. Alerts
  // with equal times keep their written order, so those in more come first. The numbers become
  // ids, and 9, 20 and 21 are used further down, so a new alert needs another one.
  return [
    ...more,
    event(1, dayFromNow(-2), {
      category: 'financial',
      eventType: 'INQUIRY',
      title: 'New inquiry',
      description: 'Northway Auto Finance asked for your credit report.',
      tradelineId: 'i1',
      details: [
        { name: 'Type', value: 'Auto' },
        { name: 'Leaves your report', value: showDay(shiftMonths(dayFromNow(-2), 24)) },
      ],
      nextSteps: 'Did you apply for a loan there? If not, somebody else may have used your name.',
    }),
    scoreEvent(2, {
      from: { day: monthFromNow(-1), score: 730 },
      to: { day: dayFromNow(0), score: 742 },
      changes: ['Summit Personal Loan reported another late payment.', 'Your accounts are one month older.'],
    }),
    lateEvent(named('Summit Personal Loan'), monthFromNow(-1)),
    event(4, monthFromNow(-14), {
      category: 'financial',
      eventType: 'COLLECTION_OPENED',
      title: 'New collection',
      description: `${collection.link} has opened a collection in your name.`,
      tradelineId: collection.id,
      details: [{ name: 'Balance', value: pastDue('Ridgeline Recovery') }],
      accurate: 'false',
      resolution: 'WORKING_ON',
      ...finalQuestion,
    }),
    ...(own ? [openedEvent(own, monthFromNow(-6))] : []),
    event(6, monthFromNow(-20), {
      category: 'personal_info',
      eventType: 'ADDRESS_ADDED',
      title: 'New address',
      description: 'A lender reported that you live at 418 Juniper St in Albany.',
      accurate: 'true',
    }),
    event(7, monthFromNow(-38), {
      category: 'financial',
      eventType: 'COLLECTION_CLOSED',
      title: 'Collection paid',
      description: `${paid.link} reports that nothing is left to pay.`,
      celebratory: true,
      tradelineId: paid.id,
      accurate: 'true',
    }),
    event(8, monthFromNow(-58), {
      category: 'public_records',
      eventType: 'RECORD_ADDED',
      title: 'New public record',
      description: '<span hm-tap="PUBLIC_RECORD">Albany City Court</span> has filed a civil judgment.',
      tradelineId: 'p1',
      accurate: 'true',
    }),
  ].toSorted((a, b) => b.insertionTs - a.insertionTs);
}

/** A new report has brought a score. */
export function scoreEvent(
  name: number | string,
  scoreChange: NonNullable<TimelineEventRecord['scoreChange']>,
): TimelineEventRecord {
  const { from, to } = scoreChange;
  // From 730 to 742 this is 12, and the title says "went up 12 points". With a difference of 0,
  // both texts below take their other branch and the wording in moved isn't used.
  const points = Math.abs(to.score - from.score);
  const moved = `went ${to.score > from.score ? 'up' : 'down'} ${points} ${points === 1 ? 'point' : 'points'}`;
  // The alert is dated to the day of the new score. Setting mainButton2Text to undefined isn't the
  // same as leaving it out: the key is still spread over the defaults in event and removes "Not
  // Accurate", which would otherwise be offered.
  return event(name, to.day, {
    category: 'credit_score',
    eventType: 'SCORE_CHANGE',
    title: `Your score ${points ? moved : 'is the same as before'}`,
    // It stays true after the next report.
    description: points
      ? `From ${from.score} to ${to.score}.${to.score > from.score ? ' Keep it up!' : ''}`
      : `It stayed at ${to.score}.`,
    mainButton2Text: undefined,
    scoreChange,
  });
}

/** The bureau has given the member a score for the first time. */
export const firstScoreEvent = ({ day, score }: { day: string; score: number }): TimelineEventRecord =>
  event(`-score-${day}`, day, {
    category: 'credit_score',
    eventType: 'SCORE_CHANGE',
    title: 'You have a credit score',
    description: `It is ${score}. The payments that we report have made it possible.`,
    celebratory: true,
    mainButton2Text: undefined,
  });

/** Our own credit account appears on the report. */
export const openedEvent = ({ accountName, tradeLineLogicalId: id }: Account, day: string): TimelineEventRecord =>
  event(`opened-${id}`, day, {
    category: 'financial',
    eventType: 'ACCOUNT_OPENED',
    title: 'New account',
    description: `<span hm-tap="OPEN_TRADELINE">${accountName}</span> now appears on your report.`,
    tradelineId: id,
    accurate: 'auto',
  });

/** A lender reports the first late payment after others that were on time. */
export const lateEvent = (loan: Account, day: string): TimelineEventRecord =>
  event(`late-${loan.tradeLineLogicalId}-${day}`, day, {
    category: 'financial',
    eventType: 'LATE_PAYMENT',
    title: 'Late payment reported',
    description: `<span hm-tap="OPEN_TRADELINE">${loan.accountName}</span> reported a payment as 30 days late.`,
    tradelineId: loan.tradeLineLogicalId,
    details: [{ name: 'Amount past due', value: showMoney(centsOf(loan.amountPastDue)) }],
    nextSteps: 'If it is still open, pay it as soon as you can: the longer you wait, the more it weighs on your score.',
    confirmedEventUndoText: 'You confirmed the late payment',
  });

/** A lender reports that a loan is repaid. */
export const repaidEvent = ({ accountName, tradeLineLogicalId: id, Key }: Account, day: string): TimelineEventRecord =>
  event(`closed-${id}`, day, {
    category: 'financial',
    ...(Key === 'collections'
      ? { eventType: 'COLLECTION_CLOSED', title: 'Collection paid' }
      : { eventType: 'ACCOUNT_CLOSED', title: 'Loan paid off' }),
    description: `<span hm-tap="${Key === 'collections' ? 'CLOSED_COLLECTION' : 'CLOSED_TRADELINE'}">${accountName}</span> reports that nothing is left to pay.`,
    celebratory: true,
    tradelineId: id,
    accurate: 'auto',
  });

/**
 * The given fields are spread last, so they win over every default. accurateTs is set only if
 * accurate is a text that isn't empty; 'false' is such a text, so an alert that was answered with
 * it gets the time, too.
 */
export function event(name: number | string, day: string, fields: EventFields): TimelineEventRecord {
  // The name alone makes the id: 4 becomes e4, and opened-x becomes eopened-x. Two alerts of one
  // member therefore need different names, which is why the builders put an account's id or a day
  // into theirs.
  const id = `e${name}`;
  // At 15:00 UTC it is 10 or 11 in the morning in New York, so the alert shows the intended day
  // there; midnight UTC would still be the evening before. The day has to be written as
  // YYYY-MM-DD, or the time is NaN and the sorting breaks. Alerts of the same day get equal times.
  const time = Date.parse(`${day}T15:00:00Z`);
  return {
    id,
    eventId: id,
    accurate: '',
    insertionTs: time,
    ...(fields.accurate && { accurateTs: time }),
    isStarred: false,
    details: [],
    mainButton1Text: 'Got It',
    mainButton1Action: 'got it',
    mainButton2Text: 'Not Accurate',
    mainButton2Action: 'not accurate',
    ...fields,
  };
}

/** Adds an alert about a merchant where the member has paid for the first time. */
export function tellOfMerchant(member: Holder & Pick<TimelineSeed, 'events'>): void {
  const { events } = member;
  // Visits are grouped by the name that is displayed, so two merchants with the same displayed
  // name count as one.
  const paid = Object.groupBy(
    expenses(member, { from: '', to: dayFromNow(0) }),
    ({ userDisplayMerchantName }) => userDisplayMerchantName,
  );
  // Only groups of exactly one payment stay: a merchant with three visits drops out, and one with
  // a single visit is kept. The default value is there because the type of the groups allows
  // undefined.
  const once = Object.values(paid).flatMap((visits = []) => (visits.length === 1 ? visits : []));
  // The days compare correctly as text because they run from year to day. The newest single
  // payment comes first, and it is the only one that gets an alert.
  const [first] = once.sort((a, b) => dayOf(b).localeCompare(dayOf(a)));
  // Without a merchant that was paid just once, the timeline stays as it was.
  if (!first) return;
  const { userDisplayMerchantName: merchant, userCategoryName, amount } = first;
  // The name 9 gives the id e9 whatever the merchant, so this should run once per member.
  events.push(
    event(9, dayOf(first), {
      category: 'spending',
      eventType: 'NEW_MERCHANT',
      title: 'New merchant',
      description: `You spent ${showMoney(centsOf(amount))} at ${merchant} for the first time.`,
      details: [{ name: 'Category', value: userCategoryName }],
      nextSteps: "Don't recognize it? Call your bank at once.",
    }),
  );
  // The alert has the day of the payment, which can be older than others in the list, so it may
  // belong in the middle. This sorts the member's own array, whereas seedEvents returns a new one.
  events.sort((a, b) => b.insertionTs - a.insertionTs);
}

/** The question about an alert that wasn't right. */
export const finalQuestion = {
  finalQuestionButton1Text: "It's Been Fixed",
  finalQuestionButton1Action: "it's been fixed",
  finalQuestionButton2Text: 'It Is Accurate After All',
  finalQuestionButton2Action: 'the alert is accurate after all',
  finalQuestionButton3Text: 'Still Working on It',
  finalQuestionButton3Action: 'still working on it',
} satisfies Partial<TimelineEventRecord>;

/**
 * Each variant changes the members that it is given in place and returns nothing, so it has to run
 * after their events have been seeded.
 */
export const timelineVariants = {
  /**
   * The member opens the timeline for the first time, and the bureau has mixed up their report with somebody else's.
   */
  'new-timeline': ({ members }: { members: TimelineSeed[] }): void => {
    // Every member gets newly built alerts with the same ids, e20 and e21. An id is thus unique
    // within one member's timeline, not across members.
    for (const member of members) {
      Object.assign(member, { timelineOverlayFlag: true, timelineCreditScoreFlag: 'MultipleCreditFiles' });
      const shared = { category: 'personal_info', eventType: 'EMPLOYER_ADDED' };
      // These go to the end without sorting. That keeps the newest first because they are 70 and
      // 71 months old, while the oldest alert that seedEvents writes itself is 58 months old. A
      // more recent one added here would need a sort.
      member.events.push(
        event(20, monthFromNow(-70), {
          ...shared,
          title: 'Former employer',
          description: 'A lender reported that you worked for Clearline Mobile.',
          first_time: true,
        }),
        event(21, monthFromNow(-71), {
          ...shared,
          title: 'Other name',
          description: 'A lender knows you as M. Torres.',
          accurate: 'auto',
          other: true,
        }),
      );
    }
  },
};
