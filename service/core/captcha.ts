import { randomUUID } from 'node:crypto';
import { refuse } from './errors.ts';

const tokens = new Set<string>();

export function captchaToken(): string {
  const token = randomUUID();
  tokens.add(token);
  return token;
}

/** Why a captcha token is refused, as a code for the app; null if it is valid. Each token is valid only once. */
export function captchaProblem(token: string | undefined): 'captcha needed' | 'captcha invalid' | null {
  if (!token) return 'captcha needed';
  return tokens.delete(token) ? null : 'captcha invalid';
}

export function checkPerson(token: string | undefined): void {
  const problem = captchaProblem(token);
  if (problem) refuse(problem);
}
