/*
 * Checks the comparison of two credit reports on a sample member: a value that one report lacks is
 * left out, and a variable that moved the score by more than half a point is listed as a change.
 */
import { expect, test } from '@playwright/test';
import { shiftMonths } from '../../contract/days.ts';
import { goTo, start } from '../sample/test-steps.ts';
import { compare } from './score-changes.ts';
import { pointsOf, type Rows, rowsOn } from './score-variables.ts';

test('the time since the last late payment is only compared if both reports have one', () => {
  const { delta } = compare(start('2026-12-24'), { dateFrom: '2026/01/01', latest: true });
  expect(delta['no_of_late_payments']).toMatchObject({ valueFrom: 0 });
  expect(delta).not.toHaveProperty('months_since_late_payment');
});

test('whatever moved the score is named', () => {
  const member = start('2026-12-24');
  const [judgment] = member.report.publicRecords;
  // Filed in March 2017, the bankruptcy drops out of the report while the loop runs.
  if (judgment) Object.assign(judgment, { type: 'CHAPTER_7_BANKRUPTCY', dateFiledDisplay: 'Mar 1, 2017' });
  // By then, the inquiries, the bankruptcy and a late payment no longer count.
  for (let month = 0; month < 25; month += 1) {
    goTo(member, shiftMonths('2027-01-01', month));
    // Scores are listed newest first, so these are the latest two reports.
    const [now, before] = member.scores.map(({ day }) => rowsOn(member, day));
    if (!now || !before) throw new Error('No reports');
    const moved = (Object.keys(now) as (keyof Rows)[]).filter(
      (key) => Math.abs(pointsOf(key, now) - pointsOf(key, before)) > 0.5,
    );
    expect(Object.keys(compare(member, { latest: true }).delta)).toEqual(expect.arrayContaining(moved));
    // Months 0 and 1 are January and February 2027; from March on, the record is gone.
    expect(now.no_of_public_records).toHaveLength(month < 2 ? 1 : 0);
  }
});
