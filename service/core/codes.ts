import { randomUUID } from 'node:crypto';
import { refuse } from './errors.ts';
import { type Member, type Message, state } from './state.ts';

/** The codes that are sent, so that anybody can walk every road by hand. */
export const codes = { mail: '246810', text: '135790', passcode: '24680' };

const lifetime = 10 * 60_000;
const mostTries = 5;

/** What left the service: it shows on the page /__sample. */
export function send(kind: Message['kind'], to: string, text: string, link?: string): void {
  state.outbox.unshift({ kind, to, text, link, at: Date.now() });
  state.outbox.splice(50);
}

export function sendCode(kind: Message['kind'], to: string, link?: string): void {
  setCode(to, codes[kind]);
  send(kind, to, `Your Quillfin code is ${codes[kind]}.`, link);
}

/** For whom there is no account: they hear so, and whoever typed the address can't tell it from a code that was sent. */
export function sendNoCode(kind: Message['kind'], to: string): void {
  setCode(to, randomUUID());
  send(
    kind,
    to,
    'Somebody asked to get back into a Quillfin account. There is none for you here: you may have another.',
  );
}

function setCode(to: string, code: string): void {
  const wrong = state.codes[to]?.wrong ?? 0;
  if (wrong >= mostTries) refuse('limit exceeded');
  state.codes[to] = { code, until: Date.now() + lifetime, wrong };
}

/**
 * Whether this is the code that was sent there. The fifth wrong one ends it. A code serves until its time is over: with
 * `last` it can't be used again.
 */
export function isCode(to: string, typed: string, { last = false } = {}): boolean {
  const sent = state.codes[to];
  if (!sent || sent.until < Date.now()) return false;
  if (sent.wrong >= mostTries) refuse('limit exceeded');
  const right = sent.code === typed;
  sent.wrong = right ? 0 : sent.wrong + 1;
  if (sent.wrong >= mostTries) refuse('limit exceeded');
  if (right && last) sent.until = 0;
  return right;
}

/** Birthday and the last digits of the SSN are counted like a code: a recovery that begins anew gives no more guesses. */
export function isIdentity({ privateId, ssn, birthday }: Member, typed: { ssn?: string; birthday?: string }): boolean {
  if (!ssn || !birthday) return false;
  const who = `identity of ${privateId}`;
  setCode(who, ssn.slice(-4) + birthday);
  return isCode(who, `${typed.ssn}${typed.birthday}`);
}
