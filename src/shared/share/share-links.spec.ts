/*
 * Checks that title and address survive the trip through a `mailto:` link, by parsing it again as
 * a mail program would.
 */
import { expect, it } from 'vitest';
import { emailLink } from './share-links';

it.each([
  ['https://quill.test/edu/a', 'https://quill.test/edu/a?utm_source=emailshare'],
  ['https://quill.test/news?id=7', 'https://quill.test/news?id=7&utm_source=emailshare'],
])('a mail about %s contains the complete title and address', (link, expected) => {
  // Without encoding, the `&` would end the subject after "Cars " and the URL parser would drop
  // the line break.
  const title = 'Cars & loans: which?\nNew';
  const mail = new URL(emailLink(title, link));
  expect(mail.searchParams.get('subject')).toBe(title);
  expect(mail.searchParams.get('body')).toBe(`From Quillfin:\n${title}\n${expected}`);
});
