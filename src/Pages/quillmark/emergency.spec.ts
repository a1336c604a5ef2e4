import { expect, it } from 'vitest';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { emergencyParts, emergencyUpdate } from './emergency';

it('asks about life insurance again only when the member has no dependents anymore', () => {
  const [savings] = emergencyParts;
  const update = (before: boolean | undefined, hasDependents: boolean) =>
    emergencyUpdate(savings, { hasDependents }, { hasDependents: before } as QuillmarkRecord);
  expect(update(true, false)).toEqual({
    hasDependents: false,
    quillMark: { emergencyPrepScore: { lifeInsuranceScore: { rating: 'InProgress' } } },
  });
  expect(update(false, false)).toEqual({ hasDependents: false });
  expect(update(undefined, false)).toEqual({ hasDependents: false });
  expect(update(false, true)).toEqual({ hasDependents: true });
});

it('only mentions Medicaid if the income is known to be low', () => {
  const health = emergencyParts.find(({ segment }) => segment === 'health-insurance');
  const note = (income: number | null) =>
    health?.note?.({ hasHealthInsurance: false, numOfKids: 1 }, { age: 40, income } as QuillmarkRecord);
  expect([null, 0, 29_187, 29_188].map(note)).toEqual([
    '',
    'You may be eligible for Medicaid.',
    'You may be eligible for Medicaid.',
    '',
  ]);
});
