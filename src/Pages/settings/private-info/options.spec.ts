/*
 * Runs the helpers of the private info page against tables of inputs and expected results, with no
 * component or service involved.
 */
import { expect, it } from 'vitest';
import type { PrivateInfo } from '../../../../contract/settings.ts';
import { completion, maskedPhone, nameProblem, tidied } from './options';

/**
 * Fills in each answer that `completion` counts. Inches of '0' still count, because a text of zero
 * is truthy.
 */
const all: Partial<PrivateInfo> = {
  maritalStatus: 'Single',
  occupation: 'Nurse',
  education: 'BACHELOR',
  income: 52_000,
  totalDrivers: 2,
  ageOfFirstLicense: 17,
  heightFeet: '5',
  heightInches: '0',
  weight: 150,
  tobaccoUsage: 'Never',
};

// Eight answers known beforehand plus nine asked make 17. None answered gives 8/17 or 47%, one
// gives 9/17 or 53%, and one missing gives 16/17 or 94%.
it.each<[string, Partial<PrivateInfo>, number]>([
  ['nothing answered', {}, 47],
  ['all of it', all, 100],
  ['a height without inches', { ...all, heightInches: '' }, 94],
  ['an income that is a text', { ...all, income: '52000' as never }, 94],
  ['one answer', { occupation: 'Nurse' }, 53],
])('completion: %s', (_, info, percent) => {
  expect(completion(info)).toBe(percent);
});

it.each([
  ['', 'Please enter your legal name.'],
  ['A', 'Please enter at least 2 letters.'],
  ['Ana3', 'Please use only letters, spaces, hyphens and apostrophes.'],
  ["Mary-Ann O'Dell", ''],
])('name "%s": %s', (name, problem) => {
  expect(nameProblem(name)).toBe(problem);
});

// Six digits are too few to be masked, and hyphens fail the digits-only pattern.
it.each([
  ['2125550142', '(***) ***-0142'],
  ['123456', '123456'],
  ['212-555-0142', '212-555-0142'],
])('phone %s shows as %s', (number, shown) => {
  expect(maskedPhone(number)).toBe(shown);
});

// The last entry has nothing but `incidentType`, which doesn't make it filled.
it('saves months as numbers, invalid ones unchanged, and no empty entries', () => {
  const record = {
    weight: 150,
    losses: [{ month: '3', year: 2024 }, { month: 'spring' }, { type: 'Fire' }, {}, { incidentType: 'TICKET' }],
  };
  expect(tidied(record)).toEqual({
    weight: 150,
    losses: [{ month: 3, year: 2024 }, { month: 'spring' }, { type: 'Fire' }],
  });
});
