/*
 * Checks what an emergency part saves and which notes it shows, by calling emergencyUpdate and the
 * note functions of emergencyParts directly. The records are partial objects cast to
 * QuillmarkRecord, so they hold little more than the fields a case depends on. Some tests pick a
 * part by its position, so they depend on the order of emergencyParts.
 */
import { expect, it } from 'vitest';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { type EmergencyPart, emergencyParts, emergencyUpdate } from './emergency';

it('asks about life insurance again only when the member has no dependents anymore', () => {
  const [savings] = emergencyParts;
  const quillMark = { emergencyPrepScore: {} };
  // The stored value is varied through the record, while the answers at opening stay empty. No
  // part has a score here, so the update isn't reduced to changes. toEqual ignores keys whose
  // value is undefined, such as an unanswered savings question.
  const update = (before: boolean | undefined, hasDependents: boolean) =>
    emergencyUpdate(savings, { hasDependents }, { hasDependents: before, quillMark } as QuillmarkRecord, {});
  expect(update(true, false)).toEqual({
    hasDependents: false,
    quillMark: { emergencyPrepScore: { lifeInsuranceScore: { rating: 'InProgress' } } },
  });
  expect(update(false, false)).toEqual({ hasDependents: false });
  expect(update(undefined, false)).toEqual({ hasDependents: false });
  expect(update(false, true)).toEqual({ hasDependents: true });
});

it('only sends changed answers once a part is rated', () => {
  const health = emergencyParts[1] as EmergencyPart;
  const update = (emergencyPrepScore: object) => {
    const before = { hasHealthInsurance: true, numOfKids: 1 };
    const record = { quillMark: { emergencyPrepScore } } as QuillmarkRecord;
    return emergencyUpdate(health, { ...before, numOfKids: 2 }, record, before);
  };
  expect(update({ healthInsuranceScore: { score: 100 } })).toEqual({ numOfKids: 2 });
  expect(update({})).toEqual({ hasHealthInsurance: true, numOfKids: 2 });
});

it('only mentions Medicaid if the income is known to be low', () => {
  const health = emergencyParts.find(({ segment }) => segment === 'health-insurance');
  const note = (income: number | null) =>
    health?.note?.({ hasHealthInsurance: false, numOfKids: 1 }, { age: 40, income } as QuillmarkRecord);
  // With one child the limit is 21,597 + 7,590 = 29,187, and it is inclusive. An income of 0 is
  // known and low, while null is unknown.
  expect([null, 0, 29_187, 29_188].map(note)).toEqual([
    '',
    'You may be eligible for Medicaid.',
    'You may be eligible for Medicaid.',
    '',
  ]);
});

it('reminds members of savings that they had entered, if the accounts that they have added since hold less', () => {
  const [{ note }] = emergencyParts;
  const noted = (savings: number | undefined, totalBankBalance: number) =>
    note?.({}, { savings, investmentInfo: { totalBankBalance } } as QuillmarkRecord);
  expect(noted(6_000, 920)).toContain('$6,000');
  expect([noted(6_000, 6_000), noted(undefined, 920)]).toEqual(['', '']);
});
