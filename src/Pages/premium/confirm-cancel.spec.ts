/*
 * Checks the sentence that pauseText builds from what a member uses, one table row for each
 * expected text.
 */
import { expect, test } from 'vitest';
import { pauseText, type Used } from './confirm-cancel';

const rent = { accountType: 'RENT' } as const;
/**
 * Rent has its own wording only as the single bill; next to power it is counted as one of “2
 * bills”.
 */
const power = { accountType: 'POWER' } as const;

test.each<[string, Partial<Used>]>([
  ['', {}],
  [
    'your identity is no longer monitored or insured, you get no more transaction alerts, and your 2 bills are no longer reported',
    { watched: true, bills: [power, rent] },
  ],
  ['your 7 linked accounts are no longer updated and your rent is no longer reported', { linked: 7, bills: [rent] }],
  ['your linked account is no longer updated and you get no more bill reminders', { linked: 1, reminders: true }],
  ['your bill is no longer reported and your credit report is no longer locked', { bills: [power], locked: true }],
  ['your 2 bills are no longer reported', { bills: [power, rent] }],
])('“%s”', (text, used) => {
  // The row is spread last, so it overrides these values of a member who uses nothing.
  expect(pauseText({ watched: false, linked: 0, bills: [], reminders: false, locked: false, ...used })).toBe(text);
});
