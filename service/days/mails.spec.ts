/*
 * Moves sample members through the calendar and checks what the days leave in `state.outbox`: who
 * gets which email, how often, in what words and with which link. A test starts a member on a
 * fixed date, changes their choices and then calls `goTo`, because a day's emails depend on the
 * choices that hold when it is played. The dates matter: the spans are laid around Mondays and the
 * first of a month, on which `sendMails` has the most to say.
 */
import { expect, test } from '@playwright/test';
import { upToDate } from '../calls/up-to-date.ts';
import { askAs, memberNamed } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { followScoreUpdates } from '../people/mails.ts';
import { transaction } from '../records/money-transaction.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { type Member, state } from '../state.ts';

const turnOnAll = ({ mails }: Member): void => void (mails.off = []);
const updateScores = (member: Member, by_mail: boolean): void => {
  Object.assign(member.notifications, {
    creditScoreUpdateNotification: true,
    creditScoreUpdateNotificationEmail: by_mail,
  });
  // Brings the emails in line with the notifications that were just set, so it has to run after
  // the assignment.
  followScoreUpdates(member);
};

// The expected kinds stand in the order of `subjects`, since `toEqual` compares lists by position.
for (const [what, choose, expected] of [
  ['no emails', () => undefined, []],
  ['all emails', turnOnAll, ['bills', 'score', 'summary']],
  ['important emails', (member) => (turnOnAll(member), void (member.mails.tier = 'Important')), ['bills', 'score']],
  ['score updates', (member) => updateScores(member, true), ['score']],
  [
    'emails at an address that nobody has confirmed',
    (member) => (turnOnAll(member), void (member.unconfirmed = true)),
    [],
  ],
  ['score updates on the phone', (member) => (turnOnAll(member), updateScores(member, false)), ['bills', 'summary']],
] satisfies [string, (member: Member) => void, string[]][])
  test(`members who want ${what} get them in the next month`, () => {
    const member = start('2026-12-24');
    upToDate(member);
    choose(member);
    goTo(member, '2027-01-24');
    const subjects = { bills: /^These bills are due/, score: /^Your new credit score/, summary: /^In December/ };
    // The phone gets the score in the same words, so only emails may count here.
    const sent = state.outbox.filter(({ kind }) => kind === 'mail').map(({ text }) => text);
    const kinds = Object.entries(subjects).flatMap(([kind, words]) =>
      sent.some((text) => words.test(text)) ? kind : [],
    );
    expect(kinds).toEqual(expected);
  });

// Weekly updates come on Mondays and also with a new score: Dec 28, Jan 4, 11 and 18, plus Friday,
// Jan 1, make 5. Monthly ones only come with the new score, which makes 1.
for (const [often, count] of [
  ['WEEKLY', 5],
  ['MONTHLY', 1],
] as const)
  test(`members get their score as often as they have chosen, also on the phone: ${often}`, () => {
    const member = start('2026-12-24');
    upToDate(member);
    Object.assign(member.notifications, { creditScoreUpdateNotificationFreq: often });
    member.notifications.creditScoreUpdateNotificationPush = true;
    updateScores(member, true);
    goTo(member, '2027-01-24');
    const scores = state.outbox.filter(({ text }) => text.includes('credit score is'));
    expect(Object.groupBy(scores, ({ kind }) => kind)).toMatchObject({
      mail: { length: count },
      push: { length: count },
    });
  });

test('on the free plan, too, the email about a new score is one of the ways to follow it', () => {
  const ask = askAs(start('2026-12-24', ['basic']));
  // Both turns are for the same member, so the second shows that the choice can be taken back. The
  // status is a string, and 'false' would count as true if it were used as it is.
  const turn = (emailStatus: 'true' | 'false') => {
    ask('update_subscription_logged', { preferences: [{ commId: '3103', emailType: '', emailStatus }] });
    return ask('get-user-notifications');
  };
  expect(turn('true')).toMatchObject({
    creditScoreUpdateNotification: true,
    creditScoreUpdateNotificationFreq: 'MONTHLY',
    creditScoreUpdateNotificationEmail: true,
  });
  expect(turn('false')).toMatchObject({ creditScoreUpdateNotificationEmail: false });
});

// The first variant has a last sync, which speaks for all linked accounts. The second has none, so
// the summary names the earliest day on which an account fell silent.
for (const [variant, accounts] of [
  ['basic', 'The linked accounts'],
  ['expired-link', 'Some linked accounts'],
] as const)
  test(`the summary of a month that is only known in part says so: ${variant}`, () => {
    const member = start('2026-12-24', [variant]);
    turnOnAll(member);
    goTo(member, '2027-01-02');
    const summary = state.outbox.find(({ text }) => text.startsWith('In December'));
    expect(summary?.text).toContain(`${accounts} were last updated on Dec 24, 2026.`);
  });

// The summary is that of January, sent on Feb 1. A file until Jan 2 has a payment to add up, while
// one until Dec 31 leaves January empty, so there is only the request.
for (const [last, text] of [
  [
    '2027-01-02',
    'In January, $1,150.00 went out. Your newest file ends on Jan 2, 2027. Import the next one for the rest.',
  ],
  [
    '2026-12-31',
    'Your newest file ends on Dec 31, 2026. Import the next one to see what came in and went out in January.',
  ],
] as const)
  test(`the summary asks for the next file of members who import one every month, after one until ${last}`, () => {
    const member = start('2027-01-03', ['empty']);
    turnOnAll(member);
    const line = { id: 'imported', transactionDatetime: `${last}T00:00:00`, amount: 1_150, accountId: 'checking' };
    // This replaces all transactions, so the one payment is the month's whole sum.
    member.money.transactions = [transaction('Maple Court', { ...line, userCreated: true, imported: true })];
    goTo(member, '2027-02-01');
    expect(state.outbox.map((mail) => mail.text)).toContain(text);
  });

const mailsUntil = (member: Member, day: string): string[] => {
  // Emails of earlier days would otherwise be found again. Each call thus returns only what the
  // newly played days bring.
  state.outbox.length = 0;
  goTo(member, day);
  return state.outbox.flatMap(({ kind, to, text, link }) =>
    kind === 'mail' && to === member.email ? `${text} ${link}` : [],
  );
};

test('the bills of the week are mailed with links to the pages that have them', () => {
  const member = start('2027-01-03');
  turnOnAll(member);
  const bills = mailsUntil(member, '2027-01-04').filter((text) => text.includes('These bills'));
  // Sorting puts Harbor before Lakeline, whichever email was sent first.
  expect(bills.sort()).toEqual([
    expect.stringMatching(/Harbor Rewards Card: .* Northstar Cash Card: .* \/accounts$/),
    expect.stringMatching(/week\. Lakeline Power: \$118\.42 is due on Jan 9\. \/transactions\/recurring$/),
  ]);
  // That day is a Monday.
  expect(mailsUntil(member, '2027-01-18').join()).toContain('Lantern Streaming: $15.49 is due on Jan 25.');
});

test('each way to save money is mailed once, as long as the member wants to hear of its kind', () => {
  const member = start('2026-12-24', ['card-debt']);
  const savings = (day: string): string[] => mailsUntil(member, day).filter((text) => text.includes('save money'));
  member.notifications.sendCarLoanSavingsEmail = false;
  expect(savings('2027-01-01')).toEqual([expect.stringMatching(/^(?!.*car loan).*Save \$\d+ with the .* \/tasks$/)]);
  expect(savings('2027-01-31')).toEqual([]);
  // Savings are only mailed on the first of a month, so this choice shows on Feb 1.
  member.notifications.sendCarLoanSavingsEmail = true;
  expect(savings('2027-02-01')).toEqual([expect.stringMatching(/ Save \$[\d,]+ on your car loan\./)]);
});

test('questions of other members are mailed once, on Monday, to those who have chosen their topic', () => {
  start('2026-12-24');
  const [asker, reader, other] = [memberNamed('member'), memberNamed('sharer'), memberNamed('light')];
  // The asker follows the same topics as the reader, so getting nothing shows that members aren't
  // mailed their own questions.
  for (const member of [asker, reader]) member.community.notification_answers_topics = [3, 8];
  other.community.notification_answers_topics = [2];
  const about = { details: '', category: 'Fees' };
  askAs(asker)('Answers.AskQuestion', { uri: '/car-loans', question: 'Is there a fee?', ...about });
  const asked = 'Can you help? Members ask: “Is there a fee?” /car-loans';
  // Two Mondays are played. That of Dec 28 covers Dec 21 to 27 and finds the question of Dec 24;
  // that of Jan 4 begins with Dec 28 and doesn't repeat it.
  for (const [member, expected] of [
    [asker, []],
    [reader, [asked]],
    [other, []],
  ] as const)
    expect(mailsUntil(member, '2027-01-09').filter((text) => text.includes('Can you help'))).toEqual(expected);
});
