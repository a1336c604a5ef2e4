/*
 * Answers the calls about a member's credit report, its accounts and its alerts. Reading the
 * report puts stored data together with values worked out for the request, while corrections to
 * accounts are looked up and checked as a whole before any of them is written. The alerts live in
 * member.events, and each answer to one goes through judge, which changes the stored event and
 * counts the unread ones afresh. The last call mails the report, within a monthly limit kept in
 * member.mailed.
 */
import type { BureauReport, TimelineEventRecord, TimelineVerdict, TradelineRecord } from '../../contract/report.ts';
import { checkCardTerms } from '../offers/card-savings.ts';
import { setCard } from '../offers/cards.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { send } from '../people/codes.ts';
import { lockOf } from '../credit/credit-lock.ts';
import { billsInReport } from '../credit/reported-bills.ts';
import { checkDebtFacts, correctDebts } from '../accounts/debts.ts';
import { correctTerms } from '../days/owed.ts';
import { recordOf } from '../figures/account-record.ts';
import { guessRate } from '../figures/account.ts';
import { publicRecordsOn, scoreOf } from '../figures/credit.ts';
import { refuse } from '../core/errors.ts';
import { on } from '../calls/registry.ts';
import { finalQuestion } from '../seed/timeline.ts';
import type { Member } from '../state.ts';
import type { Account } from '../records/money-records.ts';
import { eventsOf, isRead, newEvents } from '../credit/timeline-events.ts';

/** The credit report, together with the accounts that the bureau doesn't know. */
on('get-report', 'viewer', ({ member }): BureauReport => {
  // These three are taken out because the answer rebuilds them. Whatever else the report holds
  // passes through as it is.
  const { accounts, userData, inquiries, ...report } = member.report;
  // Keeps the group names and turns each account into a record. A group without a list becomes an
  // empty array.
  const records = <G extends string>(groups: Partial<Record<G, Account[]>>) =>
    Object.fromEntries(
      Object.entries<Account[] | undefined>(groups).map(([group, list = []]) => [group, list.map(recordWithRate)]),
    ) as Partial<Record<G, TradelineRecord[]>>;
  const recordWithRate = (account: Account): TradelineRecord => {
    const record = recordOf(member, account);
    // Only accounts with the key 'auto' get an estimated rate.
    if (account.Key === 'auto') record.tradeLineUserData.estimatedInterestRate = guessRate(account);
    return record;
  };
  const { score: vantageScore, word: standing } = scoreOf(member);
  // An unconfirmed address outweighs whatever status is stored.
  const reportStatus = member.unconfirmed ? 'UNVERIFIED_EMAIL' : userData.reportStatus;
  // The keys after the spread replace those of the stored report. An inquiry whose removedBy
  // equals the report date is already left out, and every lock state except 'unlocked' is reported
  // as frozen.
  return {
    ...report,
    consumerStatement: { ...report.consumerStatement, frozen: lockOf(member) !== 'unlocked' },
    publicRecords: publicRecordsOn(member, userData.reportDate),
    inquiries: inquiries.filter(({ removedBy }) => removedBy > userData.reportDate),
    accounts: {
      other: records(accounts.other),
      tradelines: { opened: records(accounts.tradelines.opened), closed: records(accounts.tradelines.closed) },
    },
    bills: billsInReport(member),
    userData: { ...userData, vantageScore, standing, reportStatus },
  };
});

on('save-tradeline-input', 'editor', ({ member, data }) => {
  const { tradelines, other } = member.report.accounts;
  // Opened, closed and other accounts are each grouped by name, so two levels are flattened to get
  // one list to search.
  const records = [tradelines.opened, tradelines.closed, other].flatMap((groups) => Object.values(groups).flat());
  const changes = data.inputs.map((input) => ({
    input,
    record: records.find((account) => account.tradeLineLogicalId === input.tradeLineLogicalId),
  }));
  // One unknown id refuses the whole request, before anything is written.
  if (changes.some(({ record }) => !record)) refuse('This account is no longer in your report.');
  // Both checks go through all inputs before the first write. If the second input fails, the first
  // one isn't saved either.
  data.inputs.forEach(checkDebtFacts);
  data.inputs.forEach(checkCardTerms);
  const correct = (): void => {
    for (const { input, record } of changes) {
      // Can't happen after the refusal above. The test only tells the type checker so.
      if (!record) continue;
      // The card's id and name are kept out of the answers, because setCard takes care of them.
      const { cardId, cardName, ...answers } = input;
      // Members can't change the link to a bank through this call.
      const { financialAccountUserData } = record.tradeLineUserData;
      // The stored bank link is spread last, so it wins over one in the input.
      Object.assign(record.tradeLineUserData, { ...answers, financialAccountUserData });
      setCard(member, record, { cardId, cardName });
    }
  };
  // The writing is handed over as a callback, so correctTerms and correctDebts can work around it.
  correctTerms(member, () => correctDebts(member, correct));
});

/** The number of new alerts, which the app shows in its menu. */
const countUnread = (member: Member): number => newEvents(member).length;

// Filters first and cuts out the page afterwards, so the total covers all matches. With 45
// matches, offset 40 and limit 20, the answer has 5 events and a total of 45. Without
// newcategories every category passes, but an empty list lets nothing through.
on('get-timeline-events', 'viewer', ({ member, data: { limit, offset, newcategories, unread } }) => {
  const events = eventsOf(member).filter(
    (event) => (newcategories?.some((category) => isOf(event, category)) ?? true) && !(unread && isRead(event)),
  );
  return { events: events.slice(offset, offset + limit), total: events.length };
});

/**
 * Whether an event is in a category. Finds on the dark web are personal information, but can also be requested alone.
 */
const isOf = (event: TimelineEventRecord, category: string): boolean =>
  event.category === category || (category === 'dark_web' && event.eventType === 'DARK_WEB');

/**
 * Writes the verdict into the stored event itself. Keys missing from the verdict keep their old
 * value, whereas a key given as undefined clears it. An unknown id is refused by find before
 * anything changes.
 */
function judge(member: Member, id: string, verdict: Partial<TimelineEventRecord>): TimelineVerdict {
  const event = find(member, id);
  // The verdicts are strings, so 'false' also counts as an answer and gets a time. An empty or
  // missing one removes the time.
  Object.assign(event, verdict, { accurateTs: verdict.accurate ? now().getTime() : undefined });
  return { event, unread: countUnread(member) };
}

const find = (member: Member, id: string): TimelineEventRecord =>
  member.events.find(({ eventId }) => eventId === id) ?? refuse('This alert no longer exists.');

const disputed = { accurate: 'false', resolution: 'NOTACCURATE', ...finalQuestion } as const;

on('timeline_confirm', 'editor', ({ member, data: { params } }) => {
  // Only false itself disputes the alert. Any other falsy value takes the answer back: accurate
  // becomes empty and the resolution is cleared.
  if (params.value === false) return judge(member, params.eventID, disputed);
  return judge(member, params.eventID, { accurate: params.value ? 'true' : '', resolution: undefined });
});

on('timeline_resolve', 'editor', ({ member, data: { params } }) => {
  const { eventID, value } = params;
  // Stored in lower case, as 'confirmed' or 'fixed'. The resolution stays as it was.
  if (value === 'CONFIRMED' || value === 'FIXED') return judge(member, eventID, { accurate: value.toLowerCase() });
  // The value replaces the NOTACCURATE of disputed. Without one, the event keeps the resolution it
  // has, which must be read before judge overwrites it.
  return judge(member, eventID, { ...disputed, resolution: value ?? find(member, eventID).resolution });
});

// Alerts already answered are skipped, including disputed ones, because 'false' is a non-empty
// string.
on('timeline_confirm_all', 'editor', ({ member, data: { ids } }) => {
  // Somebody else may have answered some of them since they were shown.
  for (const id of ids) if (!find(member, id).accurate) judge(member, id, { accurate: 'true' });
  return { unread: countUnread(member) };
});

on('update_timeline_flags', 'editor', ({ member }) => {
  member.timelineOverlayFlag = false;
});

on('POST timeline/SaveAlertStar', 'editor', ({ member, data: { uuid, starred } }) => {
  find(member, uuid).isStarred = starred;
});

on('pdf_credit_report_email', 'owner', ({ member }) => {
  if (member.unconfirmed) refuse('Please confirm your email address first.');
  const today = dayFromNow(0);
  // Compares year and month, so '2026-12-24' counts for '2026-12'. Five mails in a calendar month
  // go out, the sixth is refused, and the count starts again with the next month.
  const this_month = member.mailed.filter((day) => day.slice(0, 7) === today.slice(0, 7));
  if (this_month.length >= 5) refuse('TOO_MANY_PDF_EMAILS_PER_MONTH');
  // Recorded after both refusals, so a refused request uses up nothing.
  member.mailed.push(today);
  send('mail', member.email, 'Your credit report is attached.');
});
