import {
  longestTexts,
  membershipKeptAs,
  type MembershipRequirements,
  membershipTerms,
  type PublicAddress,
  type PublicChanges,
  type PublicMembership,
  type PublicPhone,
  type PublicSettings,
  type YesOrNo,
} from '../../contract/public-info.ts';
import { rudeWord } from '../public/posts.ts';
import { type Member, state } from '../state.ts';

export const publicSettings = ({ publicInfo, signon }: Member): PublicSettings => ({
  ...publicInfo,
  username: signon.un,
  profile_pic: signon.pp || false,
});

/** Words that would make a member look like an employee. */
const ours = /admin|moderator|quillfin/i;

/** The reason why a member can't have this user name; undefined if they can. */
export function wrongUserName(name: string, { privateId }: Member): string | undefined {
  if (name.length < 3) return 'username-too-short';
  if (!/^[\w.]{3,40}$/.test(name)) return 'username-invalid';
  const bad = ours.exec(name)?.[0] ?? rudeWord(name.replace(/[\d._]+/g, ' '));
  if (bad) return `bad-username-${bad}`;
  const is_name = ({ signon }: Member): boolean => signon.un.toLowerCase() === name.toLowerCase();
  const taken = state.members.some((member) => member.privateId !== privateId && is_name(member));
  return taken ? 'username-exists' : undefined;
}

const networks = {
  social_instagram: 'https://www.instagram.com/',
  social_facebook: 'https://www.facebook.com/',
  social_twitter: 'https://twitter.com/',
};
export const links = ['website', 'social_linkedin', ...(Object.keys(networks) as (keyof typeof networks)[])] as const;

/**
 * Completes a typed web address: "maya.example" becomes "https://maya.example". For some networks, a name such as
 * "@maya.draws" is enough. Returns '' if it's neither.
 */
export function linkOf(field: (typeof links)[number], typed: string): string {
  const text = typed.trim();
  const name = /^@?([\w.]+)$/.exec(text)?.[1];
  if (name && field in networks) return networks[field as keyof typeof networks] + name;
  const address = /^\w+:\/\//.test(text) ? text : `https://${text}`;
  // Whatever stands before an "@" isn't the host, although it may look like it.
  if (!URL.canParse(address) || /\/\/[^/]*@/.test(address)) return '';
  const { protocol, hostname } = new URL(address);
  return /^https?:$/.test(protocol) && /\w\.\w/.test(hostname) ? address : '';
}

const reserved = ['administrator', 'moderator', 'admin', 'myquillfin', 'cfo quillfin', 'qf moderator', 'quillfin'];

const isName = (text: string): boolean => /^[\p{L} .'’-]+$/u.test(text);
const isPublic = (text: string): boolean => !rudeWord(text);
const isPhone = ({ number, ext }: PublicPhone): boolean => /^(\d{10})?$/.test(number) && /^\d{0,6}$/.test(ext);
const isPlace = ({ ADDR, ZIP, CITY, STATE }: PublicAddress): boolean =>
  ![ADDR, ZIP, CITY, STATE].some(Boolean) || (Boolean(ADDR && CITY && STATE) && /^\d{5}$/.test(ZIP));

const isAnswer = (answer: YesOrNo): boolean => ['Y', 'N'].includes(answer);
/** Whether these names can be stored: no duplicates, and no "|", which separates them. */
const areNames = (names: string[]): boolean =>
  new Set(names).size === names.length && names.every((name) => name.trim() && !name.includes('|') && isPublic(name));

type Rule<K extends keyof PublicChanges> = (value: NonNullable<PublicChanges[K]>, member: Member) => boolean;

/** What each field accepts. Fields without a rule accept anything, and all but the `needed` ones can be empty. */
const rules: { [K in keyof PublicChanges]?: Rule<K> } = {
  first_name: isName,
  middle_name: isName,
  last_name: isName,
  username: (name, member) => !wrongUserName(name, member),
  job: (job) => isPublic(job) && !reserved.includes(job.trim().toLowerCase()),
  short_bio: (text) => text.length <= longestTexts.short_bio && isPublic(text),
  bio: (text) => text.length <= longestTexts.bio && isPublic(text),
  website: (text) => Boolean(linkOf('website', text)),
  email: (text) => /^[^\s@]+@[^\s@]+\.\w+$/.test(text),
  social_instagram: (text) => Boolean(linkOf('social_instagram', text)),
  social_linkedin: (text) => Boolean(linkOf('social_linkedin', text)),
  social_facebook: (text) => Boolean(linkOf('social_facebook', text)),
  social_twitter: (text) => Boolean(linkOf('social_twitter', text)),
  phones: (phones) => phones.every(isPhone),
  addresses: (addresses) => addresses.every(isPlace),
  cu_anyone: isAnswer,
  cu_membership_cost: isPublic,
  cu_membership_instructions: isPublic,
  cu_membership_term: (term) => membershipTerms.some((known) => known === term),
  military: isAnswer,
  locationsTags: areNames,
  employerList: areNames,
  churchList: areNames,
  schoolList: areNames,
  volunteerList: areNames,
};
const needed: (keyof PublicChanges)[] = ['first_name', 'last_name', 'username'];

/** The fields with a value that isn't accepted. */
export function wrongFields(changes: Partial<PublicChanges>, member: Member): (keyof PublicChanges)[] {
  return (Object.keys(changes) as (keyof PublicChanges)[]).filter((key) => {
    const value = changes[key];
    if (value === '' || value === undefined || value === null) return needed.includes(key);
    const rule = rules[key] as ((value: unknown, member: Member) => boolean) | undefined;
    return rule && !rule(value, member);
  });
}

/** Saves the changed membership requirements. Other fields stay, even those that the page hides at the moment. */
export function keepMembership(requirements: MembershipRequirements, changes: Partial<PublicMembership>): void {
  for (const [field, name] of Object.entries(membershipKeptAs) as [keyof PublicMembership, string][]) {
    const value = changes[field];
    if (value === undefined || value === null) continue;
    const text = field === 'locationsTags' ? JSON.stringify(value) : [value].flat().join('|');
    Object.assign(requirements, { [name]: text });
  }
}
