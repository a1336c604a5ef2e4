import {
  type PublicChanges,
  publicDetails,
  type PublicPhone,
  type PublicSettings,
  publicTexts,
  refusedAs,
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

/** Titles that would make a member look like one of us. */
const invalidJobs = ['administrator', 'moderator', 'admin', 'myquillfin', 'cfo quillfin', 'qf moderator', 'quillfin'];
export const isReservedJob = (job: string): boolean => invalidJobs.includes(job.trim().toLowerCase());

const professionals = ['Attorney', 'Financial Advisor', 'Insurance Broker', 'Mortgage Broker'];

/** People, companies of one profession, and all others are asked for different things. */
export function kindOf({ is_company, company_type = '' }: PublicSettings): 'person' | 'professional' | 'company' {
  if (!is_company) return 'person';
  return professionals.includes(company_type) ? 'professional' : 'company';
}

/** Older records have the extension in the number: "212-5550171-12". */
export function withoutExtension(phone: PublicPhone): PublicPhone {
  const [first = '', second = '', third] = phone.number.split('-');
  return third === undefined ? phone : { ...phone, number: `${first}-${second}`, ext: third + phone.ext };
}

export type Field = keyof PublicChanges;

const link = 'Please enter an address such as example.com/me.';

/** What to do about a field that can't be saved as it is. */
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
};

const fieldOf = new Map(
  [...publicTexts, ...publicDetails].map((field) => [`error updating ${refusedAs[field] ?? field}`, field]),
);

/** The fields that a refusal names, and what it says of nothing that the form has. */
export function readRefusal(messages: readonly string[]): { fields: Field[]; others: string[] } {
  return {
    fields: messages.flatMap((message) => fieldOf.get(message) ?? []),
    others: messages.filter((message) => !fieldOf.has(message)),
  };
}

/** Why a user name was refused. */
export function userNameProblem(code = ''): string {
  const [, bad] = /^bad-username-(.*)/.exec(code) ?? [];
  if (bad) return `Please choose a name without "${bad}".`;
  if (code === 'username-exists') return 'Somebody else has this name. Please choose another one.';
  if (code === 'username-too-short') return 'Please choose a longer name.';
  return 'Please use only letters, numbers, underscores and periods.';
}
