/*
 * Checks that membership data read from a stored record comes out of recordOf in the format for
 * saving. Each row has a title, a stored record and the expected fields; the record passes through
 * membershipOf and then recordOf, so both are tested together.
 */
import { expect, it } from 'vitest';
import { membershipOf, type MembershipRequirements } from '../../../../contract/public-info.ts';
import { type PublicInput, recordOf } from './rules';

/**
 * The schools contain a blank entry and a repetition in lower case, and only 'Millrace' is
 * expected to remain. The empty texts should become empty lists.
 */
const requirements: MembershipRequirements = {
  ANYONE: 'Y',
  MEMBERSHIP_COST: '$5',
  MEMBERSHIP_INSTRUCTIONS: 'Ask us',
  MEMBERSHIP_TERM: 'Monthly',
  MILITARY_AFF: '',
  LOCATION_JSON: '["Albany, NY"]',
  EMPLOYER: 'Paper Works|Lock Authority',
  CHURCH: '',
  SCHOOL: 'Millrace| |millrace',
  VOLUNTEER_MEMBER: '',
};
/**
 * Terms are expected as null, not left out, when not everybody can join or nothing is known.
 */
const none = { cu_membership_cost: null, cu_membership_instructions: null, cu_membership_term: null };
const all = { cu_membership_cost: '$5', cu_membership_instructions: 'Ask us', cu_membership_term: 'Monthly' };
const lists = {
  locationsTags: ['Albany, NY'],
  employerList: ['Paper Works', 'Lock Authority'],
  churchList: [],
  schoolList: ['Millrace'],
  volunteerList: [],
};
const empty = { locationsTags: [], employerList: [], churchList: [], schoolList: [], volunteerList: [] };

it.each([
  ['anyone can join', { credit_union_membership_requirments: requirements }, { cu_anyone: 'Y', ...all, ...lists }],
  [
    'not everybody can',
    { credit_union_membership_requirments: { ...requirements, ANYONE: 'N' as const, MILITARY_AFF: 'Y' as const } },
    { cu_anyone: 'N', military: 'Y', ...none, ...lists },
  ],
  [
    'places that can’t be read',
    { credit_union_membership_requirments: { ...requirements, LOCATION_JSON: '["Alb' } },
    { cu_anyone: 'Y', ...all, ...lists, locationsTags: [] },
  ],
  ['terms without requirements', { cu_anyone: 'Y' as const, ...all }, { cu_anyone: 'Y', ...all, ...empty }],
  ['nothing said yet', {}, { ...none, ...empty }],
])('saves the membership as it was stored: %s', (_, record, saved) => {
  // The least that recordOf needs besides the membership, because it trims the email and maps the
  // phones. The other fields are missing, hence the cast.
  const others = { email: '', phones: [] };
  expect(recordOf({ ...others, ...membershipOf(record) } as unknown as PublicInput)).toEqual({ ...others, ...saved });
});
