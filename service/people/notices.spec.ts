/*
 * Takes members who have a notice about a bounced mail address or a wrong phone number, lets them
 * prove that it works, by a mailed link or a code that was sent there, and expects the notice to
 * be gone.
 */
import { expect, test } from '@playwright/test';
import { memberNamed } from '../handlers/ask-as.ts';
import { start } from '../sample/test-steps.ts';
import type { Member, Visit } from '../state.ts';
import { codes, isCode, sendCode } from './codes.ts';
import { confirmEmail } from './members.ts';
import { noticeOf } from './notices.ts';
import { visitOf } from './visits.ts';

for (const [name, what, answer] of [
  ['bounced', 'a mailed link', (member) => confirmEmail(member, member.email)],
  [
    'bounced',
    'a mailed code',
    ({ email }, visit) => (sendCode(visit, 'mail', email), isCode(visit, email, codes.mail)),
  ],
  [
    'wrongphone',
    'a texted code',
    ({ phone: { number } }, visit) => (sendCode(visit, 'text', number), isCode(visit, number, codes.text)),
  ],
] satisfies [string, string, (member: Member, visit: Visit) => unknown][])
  test(`members who have used ${what} get our messages again`, () => {
    start('2026-12-24');
    const member = memberNamed(name);
    // Without a notice at the start, the last expectation would hold even if the answer changed
    // nothing.
    expect(noticeOf(member)).not.toBeNull();
    answer(member, visitOf(undefined));
    expect(noticeOf(member)).toBeNull();
  });
