/*
 * Checks the verdict and the exact message for valid passwords and for broken rules.
 */
import { expect, it } from 'vitest';
import { PasswordRequirementCheck } from './password-requirement-check';

const weak = "Password isn't strong enough.";
const mixed = `${weak} It must contain at least one of each: lowercase letter, uppercase letter, number, special character, and no spaces`;

// The repeated passwords have 65 and 64 characters, on either side of the limit. "abcdefg" breaks
// several rules, but a wrong length is reported first.
it.each([
  ['Recover#2026', ''],
  ['', `${weak} It must be at least 8 characters long`],
  ['abcdefg', `${weak} It must be at least 8 characters long`],
  [`Aa1#${'x'.repeat(61)}`, `${weak} It must be 64 characters or fewer`],
  [`Aa1#${'x'.repeat(60)}`, ''],
  ['recover#2026', mixed],
  ['RECOVER#2026', mixed],
  ['Recover#four', mixed],
  ['Recover2026', mixed],
  ['Recover #2026', mixed],
])('"%s"', (password, message) => {
  expect(PasswordRequirementCheck(password)).toMatchObject({ valid: !message, message });
});
