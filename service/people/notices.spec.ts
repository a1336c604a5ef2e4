import { expect, test } from '@playwright/test';
import { memberNamed } from '../handlers/ask-as.ts';
import { reset } from '../sample/reset.ts';
import { confirmEmail } from './members.ts';
import { noticeOf } from './notices.ts';

test('an address that has just received a code or a link no longer bounces', () => {
  reset();
  const member = memberNamed('bounced');
  expect(noticeOf(member)).toBe('invalid-email');
  confirmEmail(member, member.email);
  expect(noticeOf(member)).toBeNull();
});
