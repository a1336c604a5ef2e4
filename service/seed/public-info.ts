import type { PublicSettings } from '../../contract/public-info.ts';
import type { AccountSeed } from './people.ts';

/** The user name and the picture stand in the account. */
export type PublicInfoSeed = Omit<PublicSettings, 'username' | 'profile_pic'>;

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

/** Whoever has more to say than their name. */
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
};

export const seedPublicInfo = ({ email, firstName, lastName }: AccountSeed): PublicInfoSeed => ({
  ...silent,
  active: false,
  is_company: false,
  first_name: firstName,
  last_name: lastName,
  ...known[email],
});
