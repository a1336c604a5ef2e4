import { expect, test } from '@playwright/test';
import { reset } from '../sample/reset.ts';
import { type Member, state } from '../state.ts';
import { newPost, postRecord } from './posts.ts';

for (const [who, change, name] of [
  ['a public name', { publicInfo: { first_name: 'Mia', last_name: 'Stone' } }, 'Mia S.'],
  ['a company', { publicInfo: { company_name: 'Harbor Studio' } }, 'Harbor Studio'],
  ['no public profile', { publicInfo: { active: false, first_name: 'Mia' } }, 'Maya T.'],
  ['no name yet', { firstName: '', lastName: '', publicInfo: { active: false } }, 'Quillfin Member'],
] as const)
  test(`a post has the name that its author appears with today: ${who}`, () => {
    reset();
    const member = state.members[0] as Member;
    const post = newPost(member, 'c1', 'Thank you.');
    Object.assign(member, change, { publicInfo: { ...member.publicInfo, ...change.publicInfo } });
    expect(postRecord(post).author).toBe(name);
  });
