import type { Eligibility } from '../../contract/institutions.ts';
import type { ProfileDetail } from '../../contract/profiles.ts';
import { type ClientType, clientTypes, type MembershipRequirements } from '../../contract/public-info.ts';
import type { PublicInfoSeed } from '../seed/public-info.ts';

const namesIn = (kept: string): string[] => kept.split('|').filter(Boolean);

/** The places where a credit union accepts people, such as "Albany, NY". */
const placesIn = ({ LOCATION_JSON }: MembershipRequirements): string[] =>
  LOCATION_JSON ? (JSON.parse(LOCATION_JSON) as string[]) : [];

function membershipDetails(terms: MembershipRequirements): [name: string, text: string][] {
  const { ANYONE, MEMBERSHIP_COST: cost, MEMBERSHIP_TERM: term, MEMBERSHIP_INSTRUCTIONS: how, MILITARY_AFF } = terms;
  const anyone: [string, string][] = [
    ['Who can join', 'Anyone'],
    ['Cost', [cost, cost && term.toLowerCase()].filter(Boolean).join(', ')],
    ['How to become a member', how],
  ];
  return [
    ...(ANYONE === 'Y' ? anyone : []),
    ['Open to people in', placesIn(terms).join('; ')],
    ['Employers', namesIn(terms.EMPLOYER).join(', ')],
    ['Churches', namesIn(terms.CHURCH).join(', ')],
    ['Schools', namesIn(terms.SCHOOL).join(', ')],
    ['Volunteer groups', namesIn(terms.VOLUNTEER_MEMBER).join(', ')],
    ['People with military ties', MILITARY_AFF === 'Y' ? 'Can join' : ''],
  ];
}

/** What members and companies say about themselves, besides their description and how to reach them. */
export function publicDetails(info: PublicInfoSeed): ProfileDetail[] {
  const { credit_union_membership_requirments: terms, licensed_states = [] } = info;
  const clients = (Object.keys(clientTypes) as ClientType[]).filter((type) => info[type]);
  const texts: [name: string, text: string][] = [
    ['Knows most about', info.specialty],
    ['Clients', clients.map((type) => clientTypes[type]).join(', ')],
    ['How they are paid', info.compensation],
    ['Licensed in', licensed_states.join(', ')],
    ['Online banking', info.offer_online_banking ? 'Yes' : ''],
    ...(terms ? membershipDetails(terms) : []),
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

/**
 * Whether somebody can join a credit union, by its own requirements: null until they have said where they live, and
 * undefined if it depends on something that we don't ask, such as their employer.
 */
export function canJoin(terms: MembershipRequirements, facts?: Eligibility): boolean | null | undefined {
  if (terms.ANYONE === 'Y') return true;
  const places = placesIn(terms);
  const by_military = terms.MILITARY_AFF === 'Y';
  if (!places.length && !by_military) return undefined;
  if (!facts) return null;
  if (places.some((place) => place.endsWith(`, ${facts.state}`)) || (by_military && facts.military)) return true;
  const { EMPLOYER, CHURCH, SCHOOL, VOLUNTEER_MEMBER } = terms;
  return EMPLOYER || CHURCH || SCHOOL || VOLUNTEER_MEMBER ? undefined : false;
}
