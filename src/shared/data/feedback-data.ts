import type { HttpFailure } from '../api/api';

/** Why our support can't take the text of a message; empty if something else was refused. */
export function textProblem({ data }: HttpFailure): string {
  const { exception } = data as { exception?: { msg: string; bad?: string } };
  return exception ? [exception.msg, exception.bad].filter(Boolean).join(': ') : '';
}
