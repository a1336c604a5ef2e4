import type { ProfileQuery } from '../../contract/profiles.ts';
import { send } from '../core/codes.ts';
import { refuse } from '../core/errors.ts';
import { publicName, publishable, reader } from '../public/posts.ts';
import { findProfile, isEligible, type Reading } from '../public/profiles.ts';
import { on } from '../core/registry.ts';
import { state, type Visit } from '../core/state.ts';

const visitor = { by: 'visitor', plan: 'basic' } as const;

function reading(visit: Visit): Reading {
  const member = reader(visit);
  return { member, who: member?.privateId ?? visit.id };
}

/** In addresses an "i" stands behind the id. */
const profile = (id: string, visit: Visit, query?: ProfileQuery) =>
  findProfile(id.replace(/i$/, ''), { ...reading(visit), query }) ?? refuse('This profile no longer exists.');

on('GET /d2/profile/:id/data.json', ({ visit, params: { id }, data }) => profile(id, visit, data), visitor);
on('GET /d2/profile/:id/data-p:p.json', ({ visit, params: { id, p } }) => profile(id, visit, { p }), visitor);

on(
  'Profile.SendMessage',
  ({ visit, data: { id, message, name, email } }) => {
    const { name: to } = profile(id, visit);
    const member = reader(visit);
    const from = member
      ? `${publicName(member)} (${member.email})`
      : name?.trim() && email?.includes('@') && `${name} (${email})`;
    if (!from) refuse('Please say who you are, and where an answer can go.');
    send('mail', 'moderators@quillfin.example', `${from} writes to ${to}: ${publishable(message)}`);
    return {};
  },
  visitor,
);

on(
  'Profile.CheckEligibility',
  ({ visit, data: { id, state: home, military, teacher } }) => {
    if (!home) refuse('Please choose your state.');
    state.community.eligibility[reading(visit).who] = { state: home, military, teacher };
    return { eligible: isEligible(id, reading(visit)) ?? false };
  },
  visitor,
);
