import { expect, it } from 'vitest';
import type { QuillmarkRecord } from '../../../contract/quillmark.ts';
import { emergencyParts, emergencyUpdate } from './emergency';

it('asks for life insurance again once nobody depends on the member', () => {
  const [savings] = emergencyParts;
  const update = (hasDependents: boolean) => emergencyUpdate(savings, { hasDependents }, {} as QuillmarkRecord);
  expect(update(true)).toEqual({ hasDependents: true });
  expect(update(false)).toEqual({
    hasDependents: false,
    quillMark: { emergencyPrepScore: { lifeInsuranceScore: { rating: 'InProgress' } } },
  });
});
