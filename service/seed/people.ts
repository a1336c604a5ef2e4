import { shiftDays } from '../../contract/days.ts';
import type { HolidayInputs } from '../../contract/holiday.ts';
import type { PlanCode } from '../../contract/plans.ts';
import type { OffersNotice, SignOnRecord } from '../../contract/session.ts';
import type { ShareRecord } from '../../contract/settings.ts';
import { beganOn } from '../core/clock.ts';
import { hashed, locked } from '../core/vault.ts';

/** What signing up decides. All else of the sign-on record is worked out. */
export type StoredSignOn = Pick<
  SignOnRecord,
  'id' | 'full' | 'enhanced' | 'groupId' | 'userType' | 'accountId' | 'un' | 'pp'
>;

export interface AccountSeed {
  /** At least two digits. */
  privateId: string;
  /** What there is to try as this member. The page /__sample says it. */
  about?: string;
  /** The primary address. */
  email: string;
  /** The member hasn't opened the link that was mailed to this address. */
  unconfirmed?: boolean;
  /** The addresses from which our emails come back. */
  bounced?: string[];
  moreEmails: { value: string; confirmed: boolean }[];
  /** Hashed. */
  password: string;
  firstName: string;
  lastName: string;
  /** Month, day, year. */
  birthday: string;
  /** Nine digits, encrypted, or empty. `ssnOf` reads them. */
  ssn: string;
  /** The credit bureau has questions for this person, whatever their SSN is. */
  hasQuestions?: boolean;
  phone: { number: string; verified: boolean; invalid?: true };
  /** "correct" for full members, empty for light ones, or the screen or notice at which signing up stopped. */
  registrationStatus: string;
  /** Until when the member has to wait, by the reason. The days are in the past once they may go on. */
  waits?: Waits;
  /** Details that offers depend on and that may be out of date. The member is asked about them in this order. */
  outdated?: OffersNotice[];
  /** Dollars. */
  monthlyRent?: number | null;
  /** The monitoring of transactions has found a new merchant. */
  newMerchant?: true;
  /** The id of the member through whose link they joined, until that member has earned something for it. */
  referredBy?: string;
  /** The next sign-in asks for a captcha first. */
  captchaDue?: boolean;
  signon: StoredSignOn;
  /** What the member confirmed for the holiday budget, by year. */
  holidays?: Record<string, ConfirmedInputs>;
  /** The people who can act on this account once they have accepted. */
  authorized: StoredShare[];
}

/** The income is stored with the others that the member has entered. */
export type ConfirmedInputs = Omit<HolidayInputs, 'income'>;

export type WaitReason =
  | 'locked'
  | 'duplicate'
  | 'incorrect'
  | 'too_many_registration_attempts'
  | 'tu_technical_difficulty'
  | 'no_vantage_score';
export type Waits = Partial<Record<WaitReason, string>>;

export interface StoredShare extends ShareRecord {
  /** The private id of whoever accepted. Their address can belong to somebody else later. */
  guest?: string;
}

export const password = 'Quill-Fin7';
/** The same for all members, because hashing takes long. */
const stored = { password: hashed(password), ssn: locked('987654320') };

/** Somebody to seed a member for. */
export interface Person extends AccountSeed {
  /** The plan that they begin with. */
  plan?: PlanCode;
}

type Differences = Partial<Omit<Person, 'signon'>> & { signon?: Partial<StoredSignOn> };

export const people = (): Person[] => [
  person('10427', 'member', 'Maya', 'Torres', {
    about: 'Has used everything for a year: accounts, budget, goals and Premium',
    phone: { number: '2125550142', verified: true },
    moreEmails: [
      { value: 'maya@quill.test', confirmed: true },
      { value: 'torres@quill.test', confirmed: false },
    ],
    plan: 'QUILLFIN_PREMIUM',
  }),
  person('10562', 'sharer', 'Ana', 'Lindqvist', {
    about: 'Invites Maya to her account',
    authorized: [
      share('s1', 'Maya Torres', 'member@quill.test', 'PENDING'),
      ...['Nils', 'Ida', 'Tove', 'Lars'].map((name, i) =>
        share(`s${i + 2}`, `${name} Lindqvist`, `${name.toLowerCase()}@family.test`, i ? 'ACCEPTED' : 'PENDING'),
      ),
    ],
  }),
  person('10688', 'light', 'Leo', 'Okafor', {
    about: 'Has a light account, without a credit report, and can finish signing up',
    registrationStatus: '',
    signon: { enhanced: true },
  }),
  person('10731', 'twostep', 'Tess', 'Wagner', {
    about: 'Signs in with a texted code',
    phone: { number: '2125550143', verified: true },
  }),
  person('10754', 'captcha', 'Cal', 'Adeyemi', {
    about: 'Has to solve a captcha first',
    phone: { number: '2125550144', verified: false },
    captchaDue: true,
  }),
  person('10790', 'locked', 'Lou', 'Marsh', {
    about: 'Has an account that is locked for 30 days',
    waits: { locked: shiftDays(beganOn(), 30) },
  }),
  person('10812', 'unfinished', 'Uma', 'Reyes', {
    about: 'Has three questions left before the sign-up is finished',
    registrationStatus: 'income',
  }),
  person('10833', 'newmail', 'Ned', 'Silva', {
    about: 'Has just begun to sign up',
    registrationStatus: 'emailverify',
    ssn: '',
  }),
  person('10841', 'reverify', 'Rae', 'Quist', {
    about: 'Entered something that doesn’t match the credit bureau’s data',
    registrationStatus: 'reverify',
  }),
  person('10849', 'robot', 'Rob', 'Ott', {
    about: 'Signed up like a program would, and has to prove otherwise',
    registrationStatus: 'security-check',
  }),
  person('10857', 'sanctions', 'Sam', 'Novak', {
    about: 'Has the name of somebody on the sanctions list',
    registrationStatus: 'ofac',
  }),
  person('10871', 'monthly', 'Mona', 'Keller', {
    about: 'Pays for Premium by the month, and is asked about a new merchant',
    newMerchant: true,
    plan: 'QUILLFIN_PREMIUM',
    signon: { groupId: '2' },
  }),
  person('10897', 'appstore', 'Abe', 'Lund', {
    about: 'Bought Premium in the iPhone’s own store',
    plan: 'QUILLFIN_PREMIUM',
  }),
  person('10903', 'unconfirmed', 'Una', 'Marlow', {
    about: 'Hasn’t opened the link that was mailed to her',
    unconfirmed: true,
  }),
  person('10921', 'firm', 'Edith', 'Wolcott', { about: 'Presents a law office to the public' }),
  person('10938', 'union', 'Opal', 'Brandt', { about: 'Presents a credit union to the public' }),
  person('10916', 'bounced', 'Bea', 'Castillo', {
    about: 'Doesn’t get our emails anymore',
    bounced: ['bounced@quill.test'],
  }),
  person('10925', 'wrongphone', 'Wes', 'Ibarra', {
    about: 'Doesn’t get our texts anymore',
    phone: { number: '2125550145', verified: true, invalid: true },
  }),
  person('10947', 'outdated', 'Otis', 'Vance', {
    about: 'Entered income and expenses long ago, and is asked again',
    outdated: ['expenses', 'income', 'car-insurance'],
  }),
  person('10884', 'declined', 'Dora', 'Kim', {
    about: 'Has Premium Plus, but the last payment was declined',
    plan: 'QUILLFIN_PREMIUM_PLUS',
  }),
];

const share = (
  shareToken: string,
  name: string,
  email: string,
  status: ShareRecord['status'],
  edit = false,
): ShareRecord => ({ shareToken, name, email, status, edit });

export function person(
  privateId: string,
  name: string,
  firstName: string,
  lastName: string,
  { signon, ...differs }: Differences = {},
): Person {
  const id = `m${privateId}`;
  const registrationStatus = differs.registrationStatus ?? 'correct';
  const full = registrationStatus === 'correct';
  return {
    privateId,
    email: `${name}@quill.test`,
    moreEmails: [],
    ...stored,
    firstName,
    lastName,
    birthday: '04121988',
    phone: { number: '', verified: false },
    authorized: [],
    ...differs,
    registrationStatus,
    signon: {
      id,
      full,
      enhanced: full,
      groupId: '1',
      userType: 'User',
      accountId: `a${privateId}`,
      un: `${firstName}.${lastName}`.toLowerCase(),
      pp: '',
      ...signon,
    },
  };
}
