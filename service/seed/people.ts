import type { SignOnRecord } from '../../contract/session.ts';

export interface AccountSeed {
  /** Two or more digits. */
  privateId: string;
  email: string;
  password: string;
  firstName: string;
  lastName: string;
  registrationStatus: string;
  signon: SignOnRecord;
  /** Private ids of the accounts that others share with this member, and whether they may be changed. */
  shares: Record<string, { edit: boolean }>;
}

export const password = 'Quill-Fin7';

export const people = (): AccountSeed[] => [
  person('10427', 'member', 'Maya', 'Torres', {
    userPlan: 'QUILLFIN_PREMIUM',
    userDashboards: ['user_Main', 'user_Travel'],
  }),
  person('10562', 'sharer', 'Ana', 'Lindqvist', {}),
  person('10688', 'light', 'Leo', 'Okafor', { full: false, score: null, has_debt: false }),
];

function person(
  privateId: string,
  name: string,
  firstName: string,
  lastName: string,
  differs: Partial<SignOnRecord>,
): AccountSeed {
  const id = `m${privateId}`;
  const full = differs.full ?? true;
  return {
    privateId,
    email: `${name}@quill.test`,
    password,
    firstName,
    lastName,
    registrationStatus: full ? 'correct' : '',
    shares: {},
    signon: {
      id,
      full,
      enhanced: true,
      standing: full ? 'Good' : '',
      score: 742,
      groupId: '1',
      userType: 'member',
      userPlan: 'QUILLFIN_BASIC',
      accountId: `a${privateId}`,
      lo_pvt_id: privateId,
      authUser: null,
      userDashboards: [],
      has_transactions: full,
      transactions_imported_background: false,
      has_debt: true,
      has_holiday_budget: false,
      alertsUnread: 0,
      un: `${firstName}.${lastName}`.toLowerCase(),
      ufn: `${firstName} ${lastName}`,
      pp: '',
      ...differs,
    },
  };
}
