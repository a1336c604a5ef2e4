import { expect, it } from 'vitest';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { emergencyParts, emergencyUpdate } from './emergency';

it('asks about life insurance again if the member has no dependents', () => {
  const [savings] = emergencyParts;
  const update = (hasDependents: boolean) => emergencyUpdate(savings, { hasDependents }, {} as QuillmarkRecord);
  expect(update(true)).toEqual({ hasDependents: true });
  expect(update(false)).toEqual({
    hasDependents: false,
    quillMark: { emergencyPrepScore: { lifeInsuranceScore: { rating: 'InProgress' } } },
  });
});
