import { shiftMonths, weekdayOf } from '../../contract/days.ts';
import { fullMonths, type Period } from '../../contract/periods.ts';
import { showMoney } from '../core/cents.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { accountId, accountsOf, isWorking, lastSynced, silentSince } from '../figures/account.ts';
import { hasFeature } from '../figures/plan.ts';
import { accountsInUse, counts, dayOf, income, inPeriod, spending, toldUntil } from '../figures/spending.ts';
import { mailSavings } from '../credit/programme.ts';
import { send } from '../people/codes.ts';
import { type Mail, mailPrivately, wantsMail } from '../people/mails.ts';
import { questionsFor } from '../public/questions.ts';
import type { Member } from '../state.ts';
import { billsUntil, overdueBills } from './reminders.ts';

const isMonday = (day: string): boolean => weekdayOf(day) === 1;

/** How members of a paid plan want to follow their score. */
const scoreUpdates = (member: Member): Member['notifications'] | null =>
  hasFeature(member, 'score-updates') && member.notifications.creditScoreUpdateNotification
    ? member.notifications
    : null;

/**
 * The day on which the newest file of the member's bank ends, if they import one every month and that of this month is
 * still missing.
 */
function importedUntil(member: Member, { from, to }: Period): string | null {
  const linked = new Set(
    accountsOf(member).flatMap((account) => {
      const link = account.tradeLineUserData.financialAccountUserData;
      return link && isWorking(member, link) ? accountId(account) : [];
    }),
  );
  const newest = member.money.transactions.find((line) => line.imported && !linked.has(line.accountId));
  const last = newest && dayOf(newest);
  return last && last >= shiftMonths(from, -1) && last < to ? last : null;
}

/** What each email says today, and where it leads; null if there is nothing to say. */
const texts: Record<Exclude<Mail, 'bills'>, (member: Member, today: string) => [text: string, link: string] | null> = {
  score: (member, today) => {
    const [newest, before] = member.scores;
    const is_new = newest?.day === today;
    const is_due = is_new || (isMonday(today) && scoreUpdates(member)?.creditScoreUpdateNotificationFreq === 'WEEKLY');
    if (!newest || !is_due) return null;
    if (!is_new || newest.score === before?.score)
      return [`Your credit score is still ${newest.score}.`, '/credit-report'];
    const change = before ? ` Before, it was ${before.score}.` : '';
    return [`Your new credit score is ${newest.score}.${change}`, '/credit-report'];
  },

  summary: (member, today) => {
    const [month] = fullMonths(1, today);
    if (!month || !today.endsWith('-01')) return null;
    const name = new Date(month.from).toLocaleDateString('en-US', { month: 'long', timeZone: 'UTC' });
    const [last, file] = [lastSynced(member), importedUntil(member, month)];
    const missing_file = file && `Your newest file ends on ${showDay(file)}. Import the next one`;
    if (!inPeriod(member, month).some(counts(member)))
      return missing_file
        ? [`${missing_file} to see what came in and went out in ${name}.`, '/transactions/import']
        : null;
    const earned = income(member, month);
    // Many members only enter what they spend.
    const came = earned ? `${showMoney(earned)} came in and ` : '';
    const summary = `In ${name}, ${came}${showMoney(spending(member, month))} went out.`;
    if (missing_file) return [`${summary} ${missing_file} for the rest.`, '/transactions/import'];
    const silent = accountsInUse(member).filter((account) => silentSince(member, account));
    const [failed] = silent.map((account) => toldUntil(member, account)).sort();
    if (!last && failed && failed < month.to)
      return [`${summary} Some linked accounts were last updated on ${showDay(failed)}.`, '/accounts'];
    const missing =
      last && last < month.to
        ? ` The linked accounts were last updated on ${showDay(last)}. Newer transactions arrive with Premium.`
        : '';
    return [`${summary}${missing}`, `/transactions?dateText=custom&dateFrom=${month.from}&dateTo=${month.to}`];
  },
};

/**
 * Mails which bills are overdue, or due by next Monday. Cards and loans without a rule aren't on the page of recurring
 * payments, so they have an email of their own.
 */
function mailBills(member: Member): void {
  for (const [is_listed, link] of [
    [true, '/transactions/recurring'],
    [false, '/accounts'],
  ] as const) {
    const [bills, late] = [billsUntil(member, dayFromNow(7), is_listed), overdueBills(member, is_listed)];
    const lists = [
      ...(bills.length ? ['These bills are due within a week.', ...bills] : []),
      ...(late.length ? ['These bills are overdue.', ...late] : []),
    ];
    if (lists.length) mailPrivately(member, lists.join(' '), link);
  }
}

/** Mails last week's questions about the topics that the member has chosen: one email for each page with some. */
function mailQuestions(member: Member): void {
  const questions = questionsFor(member, { from: dayFromNow(-7), to: dayFromNow(-1) });
  for (const [page, asked] of Map.groupBy(questions, ({ uri }) => uri))
    mailPrivately(member, `Can you help? Members ask: ${asked.map(({ text }) => `“${text}”`).join(' ')}`, page);
}

/** Sends the emails that the member wants and that are due today, and the score to their phone. */
export function sendMails(member: Member): void {
  const today = dayFromNow(0);
  for (const mail of Object.keys(texts) as (keyof typeof texts)[]) {
    const [text, link] = (wantsMail(member, mail) && texts[mail](member, today)) || [];
    if (text) mailPrivately(member, text, link);
  }
  // What can be saved follows from the credit report, which is new on the first of the month.
  if (today.endsWith('-01')) mailSavings(member);
  if (isMonday(today) && wantsMail(member, 'bills')) mailBills(member);
  if (isMonday(today)) mailQuestions(member);
  const on_phone = scoreUpdates(member)?.creditScoreUpdateNotificationPush;
  const [score, link] = (on_phone && texts.score(member, today)) || [];
  if (score) send('push', 'the phone', score, link);
}
