import { randomUUID } from 'node:crypto';
import { checkPerson } from '../core/captcha.ts';
import { now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { type Member, type Message, type Sent, state, type Visit } from '../state.ts';
import { noteArrival, ssnOf } from './members.ts';
import { countTries, noteTry } from './tries.ts';

/** The codes are always the same, so that people who try the sample can enter them without looking them up. */
export const codes = { mail: '246810', text: '135790', passcode: '24680' };

const lifetime = 10 * 60_000;
const mostTries = 5;
/** After this many wrong codes for an address, from all visits together, every further try needs a captcha. */
const manyTries = 15;

/** Nothing is really sent. The message appears on the page /__sample instead. */
export function send(kind: Message['kind'], to: string, text: string, link?: string): void {
  const at = now().getTime();
  // While missed days are played, later messages may already be there.
  const later = state.outbox.filter((message) => message.at > at).length;
  state.outbox.splice(later, 0, { kind, to, text, link, at });
  state.outbox.splice(50);
}

const hour = 60 * 60_000;
const mostSent = 10;

const enough = 'We have sent you many messages. Please try again in an hour.';

/** Visitors can enter anybody's address or number, so each visit can only cause a few messages. */
export function countMessage({ sent }: Visit, kind: Sent, refusal = enough): void {
  const time = now().getTime();
  const recent = sent[kind].filter((at) => at > time - hour);
  if (recent.length >= mostSent) refuse(refusal, { errors: [{ message: enough }] });
  sent[kind] = [...recent, time];
}

/** After this many codes for a number or address in a day, visitors need a captcha for each further one. */
const manySent = 10;

/**
 * Counts a code also by its recipient, because strangers can begin new visits. Members still get their codes, however
 * many others have asked for.
 */
function countCode(visit: Visit, kind: Sent, to: string, canAsk = true): void {
  if (canAsk && !visit.session && countTries(state.codesSent, to) >= manySent) checkPerson();
  countMessage(visit, kind, 'validation error');
  noteTry(state.codesSent, to);
}

interface CodeOptions {
  link?: string;
  /** False if the app can't show a captcha at this moment. */
  canAsk?: boolean;
}

export function sendCode(visit: Visit, kind: Sent, to: string, { link, canAsk }: CodeOptions = {}): void {
  countCode(visit, kind, to, canAsk);
  setCode(visit, to, codes[kind]);
  send(kind, to, `Your Quillfin code is ${codes[kind]}. It works for 10 minutes. Don’t share it with anyone.`, link);
}

/**
 * Tells the recipient that they have no account here. The person who typed the address gets the same answer as if a
 * code had been sent, and so can't find out who is a member.
 */
export function sendNoCode(visit: Visit, kind: Sent, to: string): void {
  countCode(visit, kind, to);
  setCode(visit, to, randomUUID());
  const what = kind === 'mail' ? 'address' : 'number';
  send(
    kind,
    to,
    `Somebody tried to recover a Quillfin account with this ${what}, but there isn’t one. You may have used another ${what}.`,
  );
}

/** Whether this visit can still try codes for an address. Only the right code gives new tries, not a new one. */
export const mayTry = ({ wrong }: Visit, to: string): boolean => countTries(wrong, to) < mostTries;

function setCode(visit: Visit, to: string, code: string): void {
  if (!mayTry(visit, to)) refuse('limit exceeded');
  visit.codes.set(to, { code, until: Date.now() + lifetime });
}

/**
 * Checks a code that was sent at the request of this visit. After five wrong ones, it can't try any more codes for this
 * address; other visits can. The `last` check uses the code up. Otherwise it stays valid for ten minutes.
 */
export function isCode(visit: Visit, to: string, typed: string, { last = false } = {}): boolean {
  const sent = visit.codes.get(to);
  if (!sent || sent.until < Date.now()) return false;
  if (!isRight(visit, to, sent.code === typed)) return false;
  noteArrival(to);
  if (last) visit.codes.delete(to);
  return true;
}

/**
 * Checks the birthday and the last digits of the SSN. Wrong ones are counted like wrong codes, so that starting the
 * recovery again gives no more guesses.
 */
export function isIdentity(visit: Visit, member: Member, typed: { ssn?: string; birthday?: string }): boolean {
  const { privateId, ssn, birthday } = member;
  if (!ssn || !birthday) return false;
  const right = typed.ssn === ssnOf(member).slice(-4) && typed.birthday === birthday;
  return isRight(visit, `identity of ${privateId}`, right);
}

function isRight(visit: Visit, what: string, right: boolean): boolean {
  if (!mayTry(visit, what)) refuse('limit exceeded');
  if (countTries(state.wrong, what) >= manyTries) checkPerson();
  if (right) {
    visit.wrong.delete(what);
    state.wrong.delete(what);
    return true;
  }
  noteTry(visit.wrong, what);
  noteTry(state.wrong, what);
  if (!mayTry(visit, what)) refuse('limit exceeded');
  return false;
}
