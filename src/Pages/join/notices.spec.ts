import { expect, it } from 'vitest';
import { noticeFor } from './notices';

it.each([
  ['too_many_registration_attempts', { days: 1 }, 'for another 1 day but'],
  ['too_many_registration_attempts', {}, 'for another 30 days but'],
  ['too_many_authentication_tries', {}, 'in the last 7 days.'],
  ['ofac', {}, 'complete your registration'],
  ['ofac', { member: true }, 'freeze your account. If'],
  ['ofac', { member: true, premium: true }, 'cancel your premium subscription'],
  ['ofac', { ofac_url: 'https://x.test/"><i>' }, 'href="https://x.test/&#34;&#62;&#60;i&#62;"'],
  ['ofac', { ofac_url: 'javascript:alert(1)' }, '(OFAC).'],
  ['report_not_found', { repull_fail_id: '<b>7' }, '<b>&#60;b&#62;7</b>'],
])('notice %s with %j says "%s"', (type, facts, words) => {
  const { text } = noticeFor(type, facts);
  expect(text).toContain(words);
  expect(text).not.toContain('javascript:');
});

it('offers visitors another address, and members a way out', () => {
  expect(noticeFor('business_email', {}).link).toMatchObject({ label: 'click here', run: 'Back' });
  expect(noticeFor('business_email', { member: true }).link).toMatchObject({ label: 'logout', run: 'LogOut' });
});
