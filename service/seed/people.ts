import type { HolidayInputs } from '../../contract/holiday.ts';
import type { PlanCode } from '../../contract/plans.ts';
import type { OffersNotice, SignOnRecord } from '../../contract/session.ts';
import type { ShareRecord } from '../../contract/settings.ts';

/** What signing up decides. All else of the sign-on record is worked out. */
export type StoredSignOn = Pick<
  SignOnRecord,
  'id' | 'full' | 'enhanced' | 'groupId' | 'userType' | 'accountId' | 'un' | 'pp'
>;

export interface AccountSeed {
  /** At least two digits. */
  privateId: string;
  /** The primary address. */
  email: string;
  /** The member hasn't opened the link that was mailed to this address. */
  unconfirmed?: boolean;
  /** The addresses from which our emails come back. */
  bounced?: string[];
  moreEmails: { value: string; confirmed: boolean }[];
  password: string;
  firstName: string;
  lastName: string;
  /** Month, day, year. */
  birthday: string;
  /** Nine digits, or empty. */
  ssn: string;
  phone: { number: string; verified: boolean; invalid?: true };
  /** "correct" for full members, empty for light ones, or the screen or notice at which signing up stopped. */
  registrationStatus: string;
  locked?: boolean;
  /** Details that offers depend on and that may be out of date. The member is asked about them in this order. */
  outdated?: OffersNotice[];
  /** Dollars. */
  monthlyRent?: number | null;
  /** Dollars: what they had saved when they signed up. It counts until a bank is linked. */
  savings?: number;
  /** The monitoring of transactions has found a new merchant. */
  newMerchant?: true;
  /** The next sign-in asks for a captcha first. */
  captchaDue?: boolean;
  signon: StoredSignOn;
  /** The inputs that the member confirmed for the holiday budget, by year. */
  holidays?: Record<string, HolidayInputs>;
  /** The people who can act on this account once they have accepted. */
  authorized: StoredShare[];
}

export interface StoredShare extends ShareRecord {
  /** The private id of whoever accepted. Their address can belong to somebody else later. */
  guest?: string;
}

export const password = 'Quill-Fin7';

/** Somebody to seed a member for. */
export interface Person extends AccountSeed {
  /** The plan that they begin with. */
  plan?: PlanCode;
}

type Differences = Partial<Omit<Person, 'signon'>> & { signon?: Partial<StoredSignOn> };

export const people = (): Person[] => [
  person('10427', 'member', 'Maya', 'Torres', {
    phone: { number: '2125550142', verified: true },
    moreEmails: [
      { value: 'maya@quill.test', confirmed: true },
      { value: 'torres@quill.test', confirmed: false },
    ],
    plan: 'QUILLFIN_PREMIUM',
  }),
  person('10562', 'sharer', 'Ana', 'Lindqvist', {
    authorized: [
      share('s1', 'Maya Torres', 'member@quill.test', 'PENDING'),
      ...['Nils', 'Ida', 'Tove', 'Lars'].map((name, i) =>
        share(`s${i + 2}`, `${name} Lindqvist`, `${name.toLowerCase()}@family.test`, i ? 'ACCEPTED' : 'PENDING'),
      ),
    ],
  }),
  person('10688', 'light', 'Leo', 'Okafor', { registrationStatus: '', signon: { enhanced: true } }),
  person('10731', 'twostep', 'Tess', 'Wagner', { phone: { number: '2125550143', verified: true } }),
  person('10754', 'captcha', 'Cal', 'Adeyemi', { phone: { number: '2125550144', verified: false }, captchaDue: true }),
  person('10790', 'locked', 'Lou', 'Marsh', { locked: true }),
  person('10812', 'unfinished', 'Uma', 'Reyes', { registrationStatus: 'income' }),
  person('10833', 'newmail', 'Ned', 'Silva', { registrationStatus: 'emailverify', ssn: '' }),
  // What these two entered didn't match the bureau's data, or looked like the work of a program.
  person('10841', 'reverify', 'Rae', 'Quist', { registrationStatus: 'reverify' }),
  person('10849', 'robot', 'Rob', 'Ott', { registrationStatus: 'security-check' }),
  person('10857', 'sanctions', 'Sam', 'Novak', { registrationStatus: 'ofac' }),
  // This member pays monthly and could change to yearly.
  person('10871', 'monthly', 'Mona', 'Keller', {
    newMerchant: true,
    plan: 'QUILLFIN_PREMIUM',
    signon: { groupId: '2' },
  }),
  // This member bought Premium in the iPhone's store.
  person('10897', 'appstore', 'Abe', 'Lund', { plan: 'QUILLFIN_PREMIUM' }),
  person('10903', 'unconfirmed', 'Una', 'Marlow', { unconfirmed: true }),
  // This member signed up for a law office.
  person('10921', 'firm', 'Edith', 'Wolcott'),
  // This member signed up for a credit union.
  person('10938', 'union', 'Opal', 'Brandt'),
  person('10916', 'bounced', 'Bea', 'Castillo', { bounced: ['bounced@quill.test'] }),
  // This phone no longer receives texts.
  person('10925', 'wrongphone', 'Wes', 'Ibarra', { phone: { number: '2125550145', verified: true, invalid: true } }),
  // This member entered income and expenses long ago.
  person('10947', 'outdated', 'Otis', 'Vance', { outdated: ['expenses', 'income', 'car-insurance'] }),
  // This member's last payment was declined.
  person('10884', 'declined', 'Dora', 'Kim', { plan: 'QUILLFIN_PREMIUM_PLUS' }),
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
    password,
    firstName,
    lastName,
    birthday: '04121988',
    ssn: '987654320',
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
