import {
  type Membership,
  type PublicChanges,
  publicDetails,
  type PublicMembership,
  type PublicPhone,
  type PublicSettings,
  publicTexts,
  refusedAs,
} from '../../../../contract/public-info.ts';
import { showPhone } from '../../../shared/util/phone-number';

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

/** A phone number as members write it. Older records contain the extension in the number: "212-5550171-12". */
export function typedPhone(phone: PublicPhone): PublicPhone {
  const [first = '', second = '', third = ''] = phone.number.split('-');
  return { ...phone, number: showPhone(first + second), ext: third + phone.ext };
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
  phones: 'Please enter ten digits for each phone number. Extensions have at most six.',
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
