/** The steps for resetting a password, in their order. Each account only has the steps for what protects it. */
export type Step = 'initial' | 'two-factor' | 'db-ssn-form' | 'password-update';

export const actions = {
  initial: 'lostpass-start',
  'two-factor': 'lostpass-verify-code',
  'db-ssn-form': 'lostpass-verify-identity',
  'password-update': 'lostpass-update-password',
} as const satisfies Record<Step, string>;
export type Action = (typeof actions)[Step];

export const subheadings: Record<Step, string> = {
  initial: "We'll send you a code to make sure it's you.",
  'two-factor': 'Please enter the 6-digit code that we just texted to your phone.',
  'db-ssn-form': 'Two answers that only you know keep everybody else out.',
  'password-update': "Choose one that you don't use anywhere else.",
};

export const firstFields = {
  initial: 'email',
  'two-factor': 'code',
  'db-ssn-form': 'birthday',
  'password-update': 'password',
} as const satisfies Record<Step, string>;
