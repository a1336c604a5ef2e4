export interface PublicPhone {
  label: string;
  number: string;
  ext: string;
}

export interface PublicAddress {
  ADDR: string;
  ZIP: string;
  CITY: string;
  STATE: string;
}

/** Texts in which people and companies describe themselves. */
export const publicTexts = [
  'first_name',
  'middle_name',
  'last_name',
  'suffix',
  'specialty',
  'username',
  'bio',
  'short_bio',
  'social_instagram',
  'social_linkedin',
  'social_facebook',
  'social_twitter',
  'job',
  'website',
  'products',
  'specialties',
  'compensation',
  'email',
  'disclaimer',
] as const;

export type PublicTexts = Record<(typeof publicTexts)[number], string>;

/** The most characters that these texts can have. */
export const longestTexts = { short_bio: 700, bio: 5000 };

export interface PublicLists {
  phones: PublicPhone[];
  addresses: PublicAddress[];
  /** The codes of the states in which the professional is licensed. */
  licensed_states: string[];
}

/** The kinds of clients that a professional works for. */
export const clientTypes = {
  client_type_1: 'Individuals',
  client_type_2: 'Couples and families',
  client_type_3: 'Retirees',
  client_type_4: 'Self-employed people',
  client_type_5: 'Small businesses',
  client_type_6: 'Corporations',
  client_type_7: 'Non-profits',
} as const;

export type ClientType = keyof typeof clientTypes;
export type PublicChoices = Record<ClientType | 'offer_online_banking', boolean>;

export type YesOrNo = 'Y' | 'N';
export const membershipTerms = ['One-time', 'Monthly', 'Annually'] as const;

/** Who may join a credit union, as the service stores it. Lists of names are texts with a bar between the names. */
export interface MembershipRequirements {
  ANYONE: YesOrNo | '';
  MEMBERSHIP_COST: string;
  MEMBERSHIP_INSTRUCTIONS: string;
  MEMBERSHIP_TERM: string;
  MILITARY_AFF: YesOrNo | '';
  /** A list of places, "Albany, NY". */
  LOCATION_JSON: string;
  EMPLOYER: string;
  CHURCH: string;
  SCHOOL: string;
  VOLUNTEER_MEMBER: string;
}

/** The same requirements as they are saved. The three fields in the middle are null unless anyone can join. */
export interface PublicMembership {
  cu_anyone: YesOrNo;
  cu_membership_cost: string | null;
  cu_membership_instructions: string | null;
  cu_membership_term: string | null;
  military: YesOrNo;
  locationsTags: string[];
  employerList: string[];
  churchList: string[];
  schoolList: string[];
  volunteerList: string[];
}

export const membershipKeptAs = {
  cu_anyone: 'ANYONE',
  cu_membership_cost: 'MEMBERSHIP_COST',
  cu_membership_instructions: 'MEMBERSHIP_INSTRUCTIONS',
  cu_membership_term: 'MEMBERSHIP_TERM',
  military: 'MILITARY_AFF',
  locationsTags: 'LOCATION_JSON',
  employerList: 'EMPLOYER',
  churchList: 'CHURCH',
  schoolList: 'SCHOOL',
  volunteerList: 'VOLUNTEER_MEMBER',
} as const satisfies Record<keyof PublicMembership, keyof MembershipRequirements>;

/** The fields that a save may contain besides the texts. */
export const publicDetails = [
  ...(Object.keys(clientTypes) as ClientType[]),
  'offer_online_banking',
  'phones',
  'addresses',
  'licensed_states',
  ...(Object.keys(membershipKeptAs) as (keyof PublicMembership)[]),
] as const;

export type PublicDetails = PublicLists & PublicChoices & PublicMembership;
export type PublicChanges = PublicTexts & Partial<PublicDetails>;

export interface PublicSettings extends PublicChanges {
  /** false until the member has asked for a public profile. */
  active?: boolean;
  /** The address of the picture, if there is one. */
  profile_pic: string | false;
  is_company: boolean;
  /** "Attorney", "Insurance Broker", or any other kind. */
  company_type?: string;
  company_name?: string;
  is_financial_advisory?: boolean;
  is_financial_advisor?: boolean;
  is_credit_union?: boolean;
  credit_union_membership_requirments?: MembershipRequirements;
}

/** Splits a text into names, which are separated by "|". Duplicates are dropped. */
export function namesIn(text = ''): string[] {
  const names = text.split('|').map((name) => name.trim());
  return names.filter((name, i) => name && names.findIndex((earlier) => isSameName(earlier, name)) === i);
}

export const isSameName = (a: string, b: string): boolean => a.toLowerCase() === b.toLowerCase();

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

/** How a refused save names these fields, after "error updating ". All other fields have their own name there. */
export const refusedAs: Partial<Record<keyof PublicChanges, string>> = {
  first_name: 'first name',
  middle_name: 'middle name',
  last_name: 'last name',
  client_type_1: 'client type 1',
  client_type_2: 'client type 2',
  client_type_3: 'client type 3',
  client_type_4: 'client type 4',
  client_type_5: 'client type 5',
  client_type_6: 'client type 6',
  client_type_7: 'client type 7',
  licensed_states: 'licensed states',
  offer_online_banking: 'offer online banking',
  cu_anyone: 'membership anyone',
  cu_membership_cost: 'membership cost',
  cu_membership_instructions: 'membership instructions',
  cu_membership_term: 'membership term',
  locationsTags: 'credit union location tags',
  employerList: 'credit union employerList',
  churchList: 'credit union church list',
  schoolList: 'credit union school list',
  volunteerList: 'credit union volunteer list',
};

export interface PublicInfoCalls {
  get_settings: { answer: { settings: PublicSettings } };
  activate_public_profile: { data: { first_name?: string; last_name?: string }; answer: { settings: PublicSettings } };
  /**
   * Refused with "username-exists", "username-too-short", "username-invalid", or "bad-username-" and the offending
   * word.
   */
  'user-name-check': { data: { UserName: string }; answer: object };
  /** When it is refused, `message` may also be a list with one entry for each field that isn't accepted. */
  'Settings.SavePublicInfo': { data: Partial<PublicChanges>; answer: object };
}
