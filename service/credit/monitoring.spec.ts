/*
 * Tests the monitoring of addresses, numbers and passwords on the dark web, and the credit lock
 * that ends by the clock. Requests go through the handlers as a named member, while the alerts and
 * text messages are read straight from the state that those requests change. Time stands still
 * until a test moves it, so a search or an unlocked hour ends just when the test says so.
 */
import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { askAs, memberNamed } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { start } from '../sample/test-steps.ts';
import { state } from '../state.ts';

/**
 * The date has to be the one that the tests start on, so that a new time moves the clock by
 * seconds or hours and not by days.
 */
const at = (time: string): void => setClock(`2026-12-24T${time}`);
test.beforeEach(() => start('2026-12-24'));

/** The monitored addresses and numbers, and the alerts about what was found. */
function begin(name: string) {
  const member = memberNamed(name);
  const ask = askAs(member);
  const items = () => ask('user_monitoring_data', {}).items.filter(({ type }) => type === 'email' || type === 'phone');
  const alerts = () => member.events.flatMap((event) => (event.eventType === 'DARK_WEB' ? event.description : []));
  return { member, ask, items, alerts };
}

test('the dark web is searched for the addresses and the number that the account has now', () => {
  const { member, items, alerts } = begin('member');
  const shown = () => items().map((item) => item.shown);
  // Asking first also makes these contacts the known ones. The address removed below is then
  // recognised as old and isn't added again.
  expect(shown()).toEqual(['member@quill.test', 'maya@quill.test', '•••• 0142']);
  const known = alerts();
  expect(new Set(known).size).toBe(known.length);
  // What the member no longer wants to have monitored doesn't come back.
  member.monitored = member.monitored.filter((item) => item.shown !== 'maya@quill.test');
  member.phone = { number: '2125550198', verified: true };
  // One address is confirmed and the other isn't, so just the first may join the list.
  for (const value of ['found.maya@quill.test', 'new@quill.test'])
    member.moreEmails.push({ value, confirmed: value !== 'new@quill.test' });
  expect(shown()).toEqual(['member@quill.test', 'found.maya@quill.test', '•••• 0198']);
  at('12:00:05');
  expect(shown()).toHaveLength(3);
  // A first search takes 1.2 seconds, so it is over by 12:00:05. The new alert comes first, and
  // the earlier ones mustn't be raised twice.
  expect(alerts()).toEqual(['found.maya@quill.test was found on the dark web.', ...known]);
});

test('nothing counts as safe before it has been searched for', () => {
  const { ask } = begin('member');
  const passwords = JSON.stringify([{ value: 'qwerty' }]);
  const added = ask('user_monitoring_data', { update: true, passwords }).items.at(-1);
  expect(added).toMatchObject({ searched: false, exposedCount: 0 });
  at('12:00:05');
  expect(ask('user_monitoring_data', {}).items.at(-1)).toMatchObject({ searched: true, exposedCount: 10_556_095 });
});

for (const name of ['sharer', 'light'])
  test(`the free search is for the address of that day, and raises an alert: ${name}`, () => {
    const { member, ask, items, alerts } = begin(name);
    // The old address has to be monitored before it changes. It then leaves the list instead of
    // never having been on it.
    items();
    member.email = 'found.me@quill.test';
    expect(items()).toMatchObject([{ shown: 'found.me@quill.test', searched: false }]);
    at('12:00:05');
    ask('user_monitoring_data', { update: true, runOneTimeCheck: true });
    member.moreEmails.push({ value: 'found.later@quill.test', confirmed: true });
    at('12:00:10');
    // The single search ran at 12:00:05. The second address joins at 12:00:10, which is later, so
    // it stays unsearched and shows no finds.
    expect(items()).toMatchObject([
      { searched: true, exposedCount: 1 },
      { searched: false, exposedCount: 0 },
    ]);
    expect(alerts()).toEqual(['found.me@quill.test was found on the dark web.']);
  });

test('a report that was unlocked for some hours locks again, and the member is told', () => {
  const { member, ask } = begin('member');
  Object.assign(member.notifications, { enhancedSecurity: true, creditLockFreeze: true });
  ask('make_credit_lock_unlock', {});
  ask('make_credit_lock_lock', { hours: 1 });
  expect(ask('get-credit-lock-status', {}).lock).toBe('unlocked');
  at('13:00:05');
  // Five seconds after the hour has ended, the answer holds the lock and no end time.
  expect(ask('get-credit-lock-status', {})).toEqual({ lock: 'locked' });
  const texts = state.outbox.filter(({ text }) => text.startsWith('Your credit report'));
  expect(texts.map(({ text }) => text)).toEqual([
    'Your credit report is now locked.',
    'Your credit report is now unlocked.',
  ]);
});
