import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { reset } from '../sample/reset.ts';
import { type Member, state } from '../state.ts';
import { compare } from './score-changes.ts';

test('the time since the last late payment is only compared if both reports have one', () => {
  setClock('2026-12-24T12:00:00');
  reset();
  const { delta } = compare(state.members[0] as Member, { dateFrom: '2026/01/01', latest: true });
  expect(delta['no_of_late_payments']).toMatchObject({ valueFrom: 0 });
  expect(delta).not.toHaveProperty('months_since_late_payment');
});
