import { expect, test } from '@playwright/test';
import { setClock } from '../core/clock.ts';
import { askAs, memberNamed } from '../handlers/ask-as.ts';
import '../handlers/index.ts';
import { reset } from '../sample/reset.ts';

test('lenders keep to their answers for 30 days, and the request stays', () => {
  setClock('2027-01-31T12:00:00');
  reset();
  const member = memberNamed('member');
  const ask = askAs(member);
  ask('start-prequal-search', { consent: true, idealAmount: 7_500, annualIncome: 58_200, phoneForPrequal: null });
  while (ask('get-prequal-offers').status !== 'DONE');

  const statusOn = (day: string): string => {
    setClock(`${day}T12:00:00`);
    return ask('get-prequal-offers').status;
  };
  expect(statusOn('2027-03-02')).toBe('DONE');
  expect(statusOn('2027-03-03')).toBe('NONE');
  expect(ask('get-prequal-offers').request).toEqual({ idealAmount: 7_500, annualIncome: 58_200 });
});
