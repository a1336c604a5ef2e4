/*
 * Builds the public profile settings that an account starts with. Blank texts come first, then an
 * inactive personal profile with the account's own names, and finally whatever is listed for that
 * email address. An account that isn't listed therefore ends up with a profile that is switched
 * off and shows no details.
 */
import type { PublicSettings } from '../../contract/public-info.ts';
import type { AccountSeed } from './people.ts';

/** The user name and the picture are stored with the account. */
export type PublicInfoSeed = Omit<PublicSettings, 'username' | 'profile_pic'>;

/**
 * `email` is blank here on purpose of the result: the account's address is used only to find an
 * entry and isn't copied into the public settings.
 */
const silent = {
  middle_name: '',
  suffix: '',
  specialty: '',
  job: '',
  short_bio: '',
  bio: '',
  website: '',
  email: '',
  social_instagram: '',
  social_linkedin: '',
  social_facebook: '',
  social_twitter: '',
  products: '',
  specialties: '',
  compensation: '',
  disclaimer: '',
};

/** Members whose public profile has more than their name. */
const known: Partial<Record<string, Partial<PublicInfoSeed>>> = {
  'member@quill.test': {
    active: true,
    job: 'Illustrator',
    specialty: 'Budgeting & Planning',
    short_bio: 'I draw for a living, and keep three jars: taxes, rent, and trains.',
    website: 'https://maya.example',
  },
  'firm@quill.test': {
    active: true,
    is_company: true,
    company_type: 'Attorney',
    company_name: 'Wolcott & Daughters',
    specialties: 'Bankruptcy, debt collection',
    licensed_states: ['NY', 'VT'],
    client_type_1: true,
    client_type_5: true,
    phones: [{ label: 'Front desk', number: '212-5550171-12', ext: '' }],
    addresses: [{ ADDR: '44 Pearl Street', ZIP: '12207', CITY: 'Albany', STATE: 'NY' }],
  },
  'union@quill.test': {
    active: true,
    is_company: true,
    is_credit_union: true,
    company_type: 'Credit Union',
    company_name: 'Millrace Credit Union',
    products: 'Share savings, car loans',
    offer_online_banking: true,
    phones: [{ label: 'Members', number: '518-5550136', ext: '' }],
    addresses: [{ ADDR: '9 Canal Street', ZIP: '12207', CITY: 'Albany', STATE: 'NY' }],
    credit_union_membership_requirments: {
      ANYONE: 'Y',
      MEMBERSHIP_COST: '$5',
      MEMBERSHIP_INSTRUCTIONS: 'Join the Friends of the Millrace first. We fill in the form with you.',
      MEMBERSHIP_TERM: 'One-time',
      MILITARY_AFF: 'N',
      LOCATION_JSON: '["Albany, NY"]',
      EMPLOYER: 'Hudson Paper Works|Canal & Lock Authority',
      CHURCH: '',
      SCHOOL: 'Millrace High School',
      VOLUNTEER_MEMBER: '',
    },
  },
};

export const seedPublicInfo = ({ email, firstName, lastName }: AccountSeed): PublicInfoSeed => ({
  ...silent,
  active: false,
  is_company: false,
  first_name: firstName,
  last_name: lastName,
  ...known[email],
});
