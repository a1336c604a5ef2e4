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
