/** The requirements for a new password, in the order in which they are shown. */
const requirements: readonly [text: string, met: (password: string) => boolean][] = [
  ['8 to 64 characters', ({ length }) => length >= 8 && length <= 64],
  ['A lowercase letter', (password) => /[a-z]/.test(password)],
  ['An uppercase letter', (password) => /[A-Z]/.test(password)],
  ['A number', (password) => /\d/.test(password)],
  ['A special character', (password) => /[^\sA-Za-z\d]/.test(password)],
  ['No spaces', (password) => password !== '' && !/\s/.test(password)],
];

export interface PasswordCheck {
  valid: boolean;
  /** Empty if the password is valid. */
  message: string;
  requirements: { text: string; met: boolean }[];
}

/**
 * Checks a new password. Existing passwords may be older than these rules, so the sign-in uses `Validators` instead.
 */
export function PasswordRequirementCheck(password: string): PasswordCheck {
  const all = requirements.map(([text, met]) => ({ text, met: met(password) }));
  const valid = all.every(({ met }) => met);
  return { valid, message: valid ? '' : `Password isn't strong enough.${reason(password)}`, requirements: all };
}

function reason({ length }: string): string {
  if (length < 8) return ' It must be at least 8 characters long';
  if (length > 64) return ' It must be 64 characters or fewer';
  return ' It must contain at least one of each: lowercase letter, uppercase letter, number, special character, and no spaces';
}
