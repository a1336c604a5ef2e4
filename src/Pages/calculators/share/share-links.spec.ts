/*
 * Builds share links and parses them again, so that decoded values are compared and not one
 * particular way of escaping.
 */
import { expect, it } from 'vitest';
import { shareLinks } from './share-links';

/**
 * Unencoded, `&` would end a parameter early and `%` would start an escape sequence.
 */
const title = 'Save & win: 5% more?';

// The second path already has a query, so the email's extra parameter must join with `&`.
it.each([
  ['/a-calculator', '?'],
  ['/a-calculator?rate=5&term=30', '&'],
])('shares %s, whatever characters its title has', (path, joint) => {
  const { fb, tw, lnk, email, link } = shareLinks(title, path);
  expect(link.endsWith(path)).toBe(true);
  expect(Object.fromEntries(new URL(fb).searchParams)).toEqual({
    display: 'popup',
    skip_api_login: '1',
    u: link,
    title,
  });
  expect(Object.fromEntries(new URL(lnk).searchParams)).toEqual({ mini: 'true', source: 'Quillfin', url: link, title });
  expect(new URL(tw).searchParams.get('text')).toBe(`${title} ${link} via @Quillfin`);
  expect(Object.fromEntries(new URL(email).searchParams)).toEqual({
    subject: title,
    body: `From Quillfin:\n${title}\n${link}${joint}utm_source=emailshare`,
  });
});
