import type { FieldError } from '../../../contract/calls.ts';
import type { HttpFailure } from '../api/api';

export const tooltip_verif_two =
  'When you enable 2-Step Verification, we will send a code to your cell phone every time you log in. So even if somebody manages to steal your password, it is not enough to get into your account.';

/** The reason that the service gives for a refusal, in words for members; empty if it only sends a code. */
export function reasonIn({ data }: HttpFailure): string {
  return (data as { errors?: FieldError[] } | undefined)?.errors?.[0]?.message ?? '';
}

/** Explains why a user name was refused. */
export function userNameProblem(code = ''): string {
  const [, bad] = /^bad-username-(.*)/.exec(code) ?? [];
  if (bad) return `Please choose a name without "${bad}".`;
  if (code === 'username-exists') return 'Somebody else has this name. Please choose another one.';
  if (code === 'username-too-short') return 'Please choose a longer name.';
  return 'Please use only letters, numbers, underscores and periods.';
}
