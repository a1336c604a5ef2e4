/*
 * Shows public profiles, passes messages to their owners on to the moderators and stores the
 * eligibility of a caller. What a reader sees depends on who is signed in and on their
 * eligibility, so both go into each profile lookup.
 */
import type { ProfileQuery } from '../../contract/profiles.ts';
import { countMessage, send } from '../people/codes.ts';
import { refuse } from '../core/errors.ts';
import { type Caller, eligibilityOf, saveEligibility } from '../public/eligibility.ts';
import { publicName, publishable, writer } from '../public/posts.ts';
import { findProfile, type Reader } from '../public/profiles.ts';
import { on } from '../calls/registry.ts';

const readerOf = (caller: Caller): Reader => ({ member: caller.self, eligibility: eligibilityOf(caller) });

/** Finds a profile by its id. In addresses, an "i" follows the id. */
const profile = (id: string, caller: Caller, query?: ProfileQuery) =>
  findProfile(id.replace(/i$/, ''), { ...readerOf(caller), query }) ?? refuse('This profile no longer exists.');

on('GET /d2/profile/:id/data.json', 'visitor', ({ params: { id }, data, ...caller }) => profile(id, caller, data));
// The page number is part of the address here, and it is the only query passed on.
on('GET /d2/profile/:id/data-p:p.json', 'visitor', ({ params: { id, p }, ...caller }) => profile(id, caller, { p }));

on('Profile.SendMessage', 'visitor', ({ visit, self, data: { id, message, name, email } }) => {
  // Looking up the profile first refuses a message to one that doesn't exist before anything is
  // counted or sent.
  const { name: to } = profile(id, { visit, self });
  // The app asks visitors for both. Whoever sends neither had a session that is over.
  if (!name && !email) writer(self);
  // Members are named from their account, whatever name and address they sent. Visitors need a
  // name that isn't blank and an address with an @.
  const from = self
    ? `${publicName(self)} (${self.email})`
    : name?.trim() && email?.includes('@') && `${name} (${email})`;
  if (!from) refuse('Please enter your name and your email address.');
  const text = `${from} writes to ${to}: ${publishable(message)}`;
  // Counted only after the sender and text have been accepted, so a refused message doesn't use up
  // the allowance.
  countMessage(visit, 'mail');
  send('mail', 'moderators@quillfin.example', text);
});

on('Profile.GetEligibility', 'visitor', (caller) => eligibilityOf(caller) ?? {});

on('Profile.SaveEligibility', 'visitor', ({ data: { state, military, teacher }, ...caller }) => {
  const before = eligibilityOf(caller);
  // Fields that are missing keep their earlier value. An explicit false for military or teacher
  // replaces a saved true, because ?? only skips null and undefined, whereas an empty state falls
  // back to the saved one.
  saveEligibility(caller, {
    state: (state ?? before?.state) || refuse('Please choose your state.'),
    military: military ?? before?.military ?? false,
    teacher: teacher ?? before?.teacher ?? false,
  });
});
