/*
 * Checks that linkOf completes web addresses and names on networks, and returns '' for other
 * schemes and for a bare name where only an address will do.
 */
import { expect, test } from '@playwright/test';
import { linkOf } from './public-info.ts';

for (const [field, typed, link] of [
  ['website', ' maya.example ', 'https://maya.example'],
  ['website', 'javascript:alert(1)', ''],
  ['social_instagram', '@maya.draws', 'https://www.instagram.com/maya.draws'],
  ['social_instagram', 'instagram.com/maya.draws', 'https://instagram.com/maya.draws'],
  ['social_linkedin', '@maya.draws', ''],
] as const)
  test(`"${typed}" as a ${field} leads to "${link}"`, () => expect(linkOf(field, typed)).toBe(link));
