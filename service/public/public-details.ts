/*
 * Turns public information into named detail rows, and judges whether somebody can join a credit
 * union. publicDetails gathers the rows, adds those of membershipDetails for a credit union, and
 * finally drops whatever has an empty text, so earlier steps can write '' for what doesn't apply.
 * canJoin works apart from the rows, on a parsed membership and optional facts.
 */
import type { Eligibility } from '../../contract/institutions.ts';
import type { Eligible, ProfileDetail } from '../../contract/profiles.ts';
import { type ClientType, clientTypes, type Membership, membershipOf } from '../../contract/public-info.ts';
import type { PublicInfoSeed } from '../seed/public-info.ts';

function membershipDetails(membership: Membership): [name: string, text: string][] {
  const { cu_membership_cost: cost, cu_membership_term: term } = membership;
  // The term only shows beside a cost: '$5' and 'Once' give '$5, once', but without a cost the
  // text is empty and the row disappears.
  const anyone: [string, string][] = [
    ['Who can join', 'Anyone'],
    ['Cost', [cost, cost && term.toLowerCase()].filter(Boolean).join(', ')],
    ['How to become a member', membership.cu_membership_instructions],
  ];
  return [
    ...(membership.cu_anyone === 'Y' ? anyone : []),
    ['Open to people in', membership.locationsTags.join('; ')],
    ['Employers', membership.employerList.join(', ')],
    ['Churches', membership.churchList.join(', ')],
    ['Schools', membership.schoolList.join(', ')],
    ['Volunteer groups', membership.volunteerList.join(', ')],
    ['People with military ties', membership.military === 'Y' ? 'Can join' : ''],
  ];
}

/** What members and companies say about themselves, besides their description and how to reach them. */
export function publicDetails(info: PublicInfoSeed): ProfileDetail[] {
  const { is_credit_union, licensed_states = [] } = info;
  const clients = (Object.keys(clientTypes) as ClientType[]).filter((type) => info[type]);
  const texts: [name: string, text: string][] = [
    ['Knows most about', info.specialty],
    ['Clients', clients.map((type) => clientTypes[type]).join(', ')],
    ['How they are paid', info.compensation],
    ['Licensed in', licensed_states.join(', ')],
    ['Online banking', info.offer_online_banking ? 'Yes' : ''],
    ...(is_credit_union ? membershipDetails(membershipOf(info)) : []),
  ];
  const networks: [name: string, address: string][] = [
    ['Instagram', info.social_instagram],
    ['LinkedIn', info.social_linkedin],
    ['Facebook', info.social_facebook],
    ['Twitter', info.social_twitter],
  ];
  return [
    ...texts.map(([name, text]) => ({ name, text })),
    // Companies have theirs among the contact details.
    { name: 'Email', text: info.is_company ? '' : info.email, href: `mailto:${info.email}` },
    ...networks.map(([name, href]) => ({ name, text: href.replace(/^https?:\/\//, ''), href })),
    { name: 'Disclaimer', text: info.disclaimer },
  ].filter(({ text }) => text);
}

/** Whether somebody can join a credit union, by its own requirements. */
export function canJoin(membership: Membership, facts?: Eligibility): Eligible | undefined {
  const { cu_anyone, military, locationsTags: places, ...groups } = membership;
  if (cu_anyone === 'Y') return true;
  // Employers, churches, schools and volunteer groups don't count here, so a membership with only
  // those gives undefined, whatever the facts.
  if (!places.length && military !== 'Y') return undefined;
  // Null means that the answer depends on facts nobody has given. This has to precede the lines
  // that read facts.
  if (!facts) return null;
  if (military === 'Y' && facts.military) return true;
  const { employerList, churchList, schoolList, volunteerList } = groups;
  // Only the state is compared: 'Albany, NY' ends with ', NY', so anybody in NY is near, which is
  // why the result is 'maybe' and not true.
  const is_near = places.some((place) => place.endsWith(`, ${facts.state}`));
  // A single filled list is enough for 'maybe', because its entries aren't compared with the
  // facts.
  return is_near || [employerList, churchList, schoolList, volunteerList].some((list) => list.length) ? 'maybe' : false;
}
