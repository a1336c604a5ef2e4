import { randomUUID } from 'node:crypto';
import { refuse } from './errors.ts';

const tokens = new Set<string>();

export function captchaToken(): string {
  const token = randomUUID();
  tokens.add(token);
  return token;
}

/** The captcha of the request that is being answered. There is only one, because handlers never wait. */
let sent: { token?: string; redeemed?: boolean } = {};
export const noteCaptcha = (token?: string): void => void (sent = { token });

/**
 * Why the request's captcha is refused, as a code for the app; null if it is valid. Each token is valid for only one
 * request, however often that is checked.
 */
export function captchaProblem(): 'captcha needed' | 'captcha invalid' | null {
  if (!sent.token) return 'captcha needed';
  sent.redeemed ||= tokens.delete(sent.token);
  return sent.redeemed ? null : 'captcha invalid';
}

/** To be called after too many tries. The form then shows a captcha, and repeats the call with it. */
export function checkPerson(): void {
  const problem = captchaProblem();
  if (problem) refuse(problem);
}
