/*
 * Checks two rules of public posts with tables of cases: which name a post shows for its author,
 * and which wording is proposed for typed text.
 */
import { expect, test } from '@playwright/test';
import { start } from '../sample/test-steps.ts';
import { newPost, postRecord, reworded } from './posts.ts';

for (const [who, change, name] of [
  ['a public name', { publicInfo: { first_name: 'Mia', last_name: 'Stone' } }, 'Mia S.'],
  ['a public profile without a name', { publicInfo: { first_name: '', last_name: '' } }, 'Maya T.'],
  ['a company', { publicInfo: { company_name: 'Harbor Studio' } }, 'Harbor Studio'],
  ['no public profile', { publicInfo: { active: false, first_name: 'Mia' } }, 'Maya T.'],
  ['no name yet', { firstName: '', lastName: '', publicInfo: { active: false } }, 'Quillfin Member'],
] as const)
  test(`a post has the name that its author appears with today: ${who}`, () => {
    const member = start('2026-12-24');
    const post = newPost(member, 'c1', 'Thank you.');
    // The change comes after the post was stored, so the test fails if the record shows the stored
    // name. Merging `publicInfo` keeps the fields that a case doesn't mention; plain assignment
    // would drop them.
    Object.assign(member, change, { publicInfo: { ...member.publicInfo, ...change.publicInfo } });
    expect(postRecord(post).author).toBe(name);
  });

// The last case must stay unchanged: periods in abbreviations don't start a new sentence.
for (const [typed, proposed] of [
  ['Recieved it in a day!! i think teh app is alot better', 'Received it in a day! I think the app is a lot better'],
  ['they answer quickly. nobody is rude', 'They answer quickly. Nobody is rude'],
  ['Open until 5 p.m. on Fridays, i.e. too short', 'Open until 5 p.m. on Fridays, i.e. too short'],
] as const)
  test(`the wording proposed for "${typed}"`, () => expect(reworded(typed)).toBe(proposed));
