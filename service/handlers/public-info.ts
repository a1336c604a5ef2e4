/*
 * Shows owners the settings of their public profile and stores what they edit. A save is validated
 * as a whole first, then goes to three places: plain fields into publicInfo, membership details
 * through keepMembership, and the user name into signon.
 */
import { membershipKeptAs, publicDetails, publicTexts, refusedAs } from '../../contract/public-info.ts';
import { refuse } from '../core/errors.ts';
import { keepMembership, linkOf, links, publicSettings, wrongFields, wrongUserName } from '../people/public-info.ts';
import { on } from '../calls/registry.ts';

on('get_settings', 'owner', ({ member }) => ({ settings: publicSettings(member) }));

on('activate_public_profile', 'owner', ({ member }) => {
  // The profile begins with the legal names, whatever the app sends.
  Object.assign(member.publicInfo, { active: true, first_name: member.firstName, last_name: member.lastName });
  return { settings: publicSettings(member) };
});

on('user-name-check', 'self', ({ self, data: { UserName } }) => {
  const wrong = wrongUserName(UserName, self);
  if (wrong) refuse(wrong);
});

/**
 * Fields with a key in membershipKeptAs are left out, so that the save doesn't copy them into
 * publicInfo. They reach keepMembership with the unfiltered changes.
 */
const saved = [...publicTexts, ...publicDetails].filter((field) => !(field in membershipKeptAs)) as readonly string[];

on('Settings.SavePublicInfo', 'owner', ({ member, data }) => {
  const wrong = wrongFields(data, member);
  if (wrong.length)
    refuse('validation error', { message: wrong.map((field) => `error updating ${refusedAs[field] ?? field}`) });
  const { username, ...changes } = data;
  for (const field of links) if (changes[field]) changes[field] = linkOf(field, changes[field]);
  const known = Object.entries(changes).filter(([field]) => saved.includes(field));
  Object.assign(member.publicInfo, Object.fromEntries(known));
  const requirements = member.publicInfo.credit_union_membership_requirments;
  if (requirements) keepMembership(requirements, changes);
  // An empty or absent user name leaves the old one in place.
  if (username) member.signon.un = username;
});
