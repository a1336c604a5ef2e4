import {
  type MembershipRequirements,
  type PublicChanges,
  publicDetails,
  type PublicMembership,
  type PublicPhone,
  type PublicSettings,
  publicTexts,
  refusedAs,
  type YesOrNo,
} from '../../../../contract/public-info.ts';

export const specialityOptions = [
  'A little bit of everything',
  'Credit Cards',
  'Home Equity',
  'Home Loans',
  'Car Loans',
  'Personal Loans',
  'Student Loans',
  'Other Loans',
  'Checking & Debit Cards',
  'Debt',
  'Credit Reports & Scores',
  'Savings & CDs',
  'Budgeting & Planning',
  'Taxes',
  'Investing',
  'Health Insurance',
  'Home Insurance',
  'Life Insurance',
  'Car Insurance',
  'Other Insurance',
  'Deals & Coupons',
  'Economy',
  'Frugality',
  'Retirement',
  'Small Business',
];

/** Job titles that would make a member look like one of our employees. */
const invalidJobs = ['administrator', 'moderator', 'admin', 'myquillfin', 'cfo quillfin', 'qf moderator', 'quillfin'];
export const isReservedJob = (job: string): boolean => invalidJobs.includes(job.trim().toLowerCase());

const professionals = ['Attorney', 'Financial Advisor', 'Insurance Broker', 'Mortgage Broker'];

/**
 * The fields of the form depend on the kind of profile: a person, a company of one profession, or any other company.
 */
export function kindOf({ is_company, company_type = '' }: PublicSettings): 'person' | 'professional' | 'company' {
  if (!is_company) return 'person';
  return professionals.includes(company_type) ? 'professional' : 'company';
}

/** Older records contain the extension in the number: "212-5550171-12". */
export function withoutExtension(phone: PublicPhone): PublicPhone {
  const [first = '', second = '', third] = phone.number.split('-');
  return third === undefined ? phone : { ...phone, number: `${first}-${second}`, ext: third + phone.ext };
}

/** Splits a text into names, which are separated by "|". Duplicates are dropped. */
export function namesIn(text = ''): string[] {
  const names = text.split('|').map((name) => name.trim());
  return names.filter((name, i) => name && names.findIndex((earlier) => isSame(earlier, name)) === i);
}

export const isSame = (a: string, b: string): boolean => a.toLowerCase() === b.toLowerCase();

function placesIn(json = ''): string[] {
  try {
    const places: unknown = JSON.parse(json);
    return Array.isArray(places) ? places.map(String) : [];
  } catch {
    return [];
  }
}

/** The terms for joining if anyone can join. */
export interface JoiningTerms {
  cu_membership_cost: string;
  cu_membership_instructions: string;
  cu_membership_term: string;
}

export type MembershipLists = Pick<
  PublicMembership,
  'locationsTags' | 'employerList' | 'churchList' | 'schoolList' | 'volunteerList'
>;

/** The rules for joining a credit union, as the form stores them. Empty answers haven't been given yet. */
export interface Membership extends JoiningTerms, MembershipLists {
  cu_anyone: YesOrNo | '';
  military: YesOrNo | '';
}

export function membershipOf(record: Partial<PublicSettings>): Membership {
  const requirements: Partial<MembershipRequirements> = record.credit_union_membership_requirments ?? {};
  return {
    cu_anyone: requirements.ANYONE || record.cu_anyone || '',
    cu_membership_cost: (requirements.ANYONE ? requirements.MEMBERSHIP_COST : record.cu_membership_cost) ?? '',
    cu_membership_instructions:
      (requirements.ANYONE ? requirements.MEMBERSHIP_INSTRUCTIONS : record.cu_membership_instructions) ?? '',
    cu_membership_term: (requirements.ANYONE ? requirements.MEMBERSHIP_TERM : record.cu_membership_term) ?? '',
    military: requirements.MILITARY_AFF ?? '',
    locationsTags: placesIn(requirements.LOCATION_JSON),
    employerList: namesIn(requirements.EMPLOYER),
    churchList: namesIn(requirements.CHURCH),
    schoolList: namesIn(requirements.SCHOOL),
    volunteerList: namesIn(requirements.VOLUNTEER_MEMBER),
  };
}

const noTerms = { cu_membership_cost: null, cu_membership_instructions: null, cu_membership_term: null };

/** The same rules in the format for saving. */
export const membershipChanges = ({ cu_anyone, military, ...rest }: Membership): Partial<PublicMembership> => ({
  ...rest,
  ...(cu_anyone && { cu_anyone }),
  ...(cu_anyone !== 'Y' && noTerms),
  ...(military && { military }),
});

export type Field = keyof PublicChanges;

const link = 'Please enter an address such as example.com/me.';
const otherWords = 'This has words that we can’t publish. Please rephrase it.';
const names = 'Please take out the names that don’t belong here.';

/** What the member can do about a field that can't be saved. */
export const advice: Partial<Record<Field, string>> = {
  first_name: 'Please enter your first name with letters only.',
  middle_name: 'Please use letters only.',
  last_name: 'Please enter your last name with letters only.',
  job: 'Please choose another job title.',
  website: 'Please enter an address such as example.com.',
  email: 'Enter an email such as name@example.com',
  social_instagram: link,
  social_linkedin: link,
  social_facebook: link,
  social_twitter: link,
  phones: 'Please enter ten digits for each phone number.',
  addresses: 'Please fill in each address, with a zip code of five digits.',
  cu_membership_cost: otherWords,
  cu_membership_instructions: otherWords,
  locationsTags: names,
  employerList: names,
  churchList: names,
  schoolList: names,
  volunteerList: names,
};

const fieldOf = new Map(
  [...publicTexts, ...publicDetails].map((field) => [`error updating ${refusedAs[field] ?? field}`, field]),
);

/** Splits the errors of a refusal into fields of the form and other messages. */
export function readRefusal(messages: readonly string[]): { fields: Field[]; others: string[] } {
  return {
    fields: messages.flatMap((message) => fieldOf.get(message) ?? []),
    others: messages.filter((message) => !fieldOf.has(message)),
  };
}
