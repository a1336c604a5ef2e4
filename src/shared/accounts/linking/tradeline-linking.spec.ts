/*
 * Checks how `FixIssue` ends the matching: a single failed bank is named in `active_id`, while
 * several are reported without one, as no single bank can be chosen.
 */
import { inputBinding, outputBinding } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import type { LinkedInstitution } from '../../../../contract/linking.ts';
import type { MatchingEnd } from './linking-data';
import { TradelineLinking } from './tradeline-linking';

/**
 * Banks count as failed unless told otherwise, so the first case has one failed bank, `b`, and the
 * second has two.
 */
const bank = (id: string, failed = true) => ({ id, name: id, failed }) as LinkedInstitution;

it.each([
  ['the only failed bank', [bank('a', false), bank('b')], { status: 'connect-error', active_id: 'b' }],
  ['none of several failed banks', [bank('a'), bank('b')], { status: 'connect-multiple-error' }],
])('continues with repairing %s', async (_, institutions, end) => {
  const completed = vi.fn<(end: MatchingEnd) => void>();
  const matching = TestBed.createComponent(TradelineLinking, {
    bindings: [
      inputBinding('data', () => ({ getlinking: true })),
      inputBinding('institutions', () => institutions),
      outputBinding('onCompleted', completed),
    ],
  });
  await matching.whenStable();
  // Calls the method directly, so the test doesn't depend on the template's buttons.
  matching.componentInstance.FixIssue();
  expect(completed).toHaveBeenCalledExactlyOnceWith(end);
});
