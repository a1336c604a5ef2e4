import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { takeIn } from '../money/intake.ts';
import { transaction } from '../records/money-transaction.ts';
import { start } from '../sample/test-steps.ts';
import { raiseAlerts } from './spending-alerts.ts';

test('only the first of several equal checks is suspicious, though each has another number', () => {
  const member = start('2026-12-24');
  for (const [number, day] of [
    ['1042', '2027-01-04'],
    ['1043', '2027-02-03'],
  ] as const) {
    setClock(`${day}T12:00:00`);
    const details = { id: number, transactionDatetime: `${day}T09:00:00`, amount: 1450, accountId: 'b10427-1' };
    const check = transaction(`Check ${number}`, { ...details, merchantName: `CHECK ${number}` });
    raiseAlerts(member, takeIn(member, 'bank', [check]));
  }
  const alerts = member.events.filter(({ description }) => description.includes('to Check'));
  expect(alerts.map(({ title }) => title)).toEqual(['Suspicious transaction']);
});
