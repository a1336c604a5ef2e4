/*
 * Holds the rules that the public profile form relies on: how a stored record becomes input, how
 * input becomes a record again, what is wrong with it and what to advise. The two conversions
 * belong together, since the form compares the results of recordOf to find changes. Local checks
 * and refusals by the service share one table of advice, so a field gets the same wording for a
 * bad job title or email either way.
 */
import {
  type ClientType,
  clientTypes,
  longestTexts,
  type Membership,
  membershipOf,
  type PublicAddress,
  type PublicChanges,
  type PublicChoices,
  publicDetails,
  type PublicLists,
  type PublicPhone,
  type PublicSettings,
  publicTexts,
  type PublicTexts,
  refusedAs,
} from '../../../../contract/public-info.ts';
import type { Messages } from '../../../shared/change/draft';
import { phoneDigits, showPhone } from '../../../shared/util/phone-number';
import { Validators } from '../../../shared/util/validators';

/** Everything in the form. */
export type PublicInput = PublicTexts & PublicChoices & PublicLists & Membership;

export const noPhone: PublicPhone = { label: '', number: '', ext: '' };
export const noAddress: PublicAddress = { ADDR: '', CITY: '', STATE: '', ZIP: '' };

/**
 * The first option has to stay first, because the form stores an empty text for index 0.
 */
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
/**
 * Compares the whole title, regardless of case and outer spaces: ' Admin ' is reserved, 'Admin
 * assistant' is not.
 */
const isReservedJob = (job: string): boolean => invalidJobs.includes(job.trim().toLowerCase());

const professionals = ['Attorney', 'Financial Advisor', 'Insurance Broker', 'Mortgage Broker'];

/**
 * The fields of the form depend on the kind of profile: a person, a company of one profession, or any other company.
 */
export function kindOf({ is_company, company_type = '' }: PublicSettings): 'person' | 'professional' | 'company' {
  if (!is_company) return 'person';
  // A company without a type has an empty text here and counts as any other company.
  return professionals.includes(company_type) ? 'professional' : 'company';
}

/** A phone number as members write it. Older records contain the extension in the number: "212-5550171-12". */
function typedPhone(phone: PublicPhone): PublicPhone {
  // The example gives '212', '5550171' and '12': the first two are joined to '2125550171' and the
  // third goes in front of the stored extension. A number without hyphens stays whole in the first
  // part and adds nothing to the extension.
  const [first = '', second = '', third = ''] = phone.number.split('-');
  return { ...phone, number: showPhone(first + second), ext: third + phone.ext };
}

export function inputOf(record: PublicSettings): PublicInput {
  // The defaults apply to missing fields only, so an empty list of phones stays empty and doesn't
  // get a blank entry.
  const { licensed_states = [], offer_online_banking = false, phones = [noPhone], addresses = [noAddress] } = record;
  // Each client type gets a value, false if the record has none, so the form has a definite state
  // for all of them.
  const types = (Object.keys(clientTypes) as ClientType[]).map((type) => [type, record[type] ?? false]);
  return {
    ...(Object.fromEntries(publicTexts.map((name) => [name, record[name]])) as PublicTexts),
    ...(Object.fromEntries(types) as Record<ClientType, boolean>),
    licensed_states,
    offer_online_banking,
    phones: phones.map(typedPhone),
    addresses,
    ...membershipOf(record),
  };
}

/**
 * These are spread after the typed terms and so replace them unless cu_anyone is 'Y'. An
 * unanswered question clears them just like 'N'. The answers for cu_anyone and military are
 * themselves left out while empty, so a missing answer isn't sent as one.
 */
const noTerms = { cu_membership_cost: null, cu_membership_instructions: null, cu_membership_term: null };

/** The form in the format for saving. Terms for joining are only kept if anyone can join. */
export const recordOf = ({ cu_anyone, military, email, phones, ...rest }: PublicInput): Partial<PublicChanges> => ({
  ...rest,
  email: email.trim(),
  phones: phones.map((phone) => ({ ...phone, number: phoneDigits(phone.number) })),
  ...(cu_anyone && { cu_anyone }),
  ...(cu_anyone !== 'Y' && noTerms),
  ...(military && { military }),
});

export type Field = keyof PublicChanges;

const link = 'Please enter an address such as example.com/me.';
const otherWords = 'This has words that we can’t publish. Please rephrase it.';
const names = 'Please take out the names that don’t belong here.';

/**
 * Fields without an entry get the general sentence from adviceFor.
 */
const advice: Partial<Record<Field, string>> = {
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
  short_bio: otherWords,
  bio: otherWords,
  cu_membership_cost: otherWords,
  cu_membership_instructions: otherWords,
  locationsTags: names,
  employerList: names,
  churchList: names,
  schoolList: names,
  volunteerList: names,
};

/** What the member can do about a field that the service refuses. */
export const adviceFor = (field: Field): string => advice[field] ?? 'Please change this.';

/**
 * A text of exactly the longest length passes. The length counts UTF-16 units, so many emoji count
 * as two or more.
 */
const tooLong = (text: string, longest: number): string =>
  text.length > longest ? `Please use at most ${longest.toLocaleString('en-US')} characters.` : '';

/**
 * An empty text means that the field is fine. The email is optional, and it is tested without
 * outer spaces because recordOf saves it that way.
 */
export const errorsOf = ({ job, short_bio, bio, email }: PublicInput): Messages<PublicInput> => ({
  job: isReservedJob(job) ? advice.job : '',
  short_bio: tooLong(short_bio, longestTexts.short_bio),
  bio: tooLong(bio, longestTexts.bio),
  email: email && !Validators.email.test(email.trim()) ? advice.email : '',
});

/**
 * Maps the service's exact message to our field. A field that has another name in refusedAs is
 * looked up under that name, otherwise under its own. If two fields shared a name there, the later
 * one would win.
 */
const fieldOf = new Map(
  [...publicTexts, ...publicDetails].map((field) => [`error updating ${refusedAs[field] ?? field}`, field]),
);

/** Splits the errors of a refusal into fields of the form and other messages. */
export function readRefusal(messages: readonly string[]): { fields: Field[]; others: string[] } {
  // A message lands in exactly one of the lists. The match is exact, so a message with different
  // wording or case goes to the others and is shown as it is.
  return {
    fields: messages.flatMap((message) => fieldOf.get(message) ?? []),
    others: messages.filter((message) => !fieldOf.has(message)),
  };
}
