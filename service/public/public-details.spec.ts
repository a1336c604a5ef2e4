/*
 * Checks canJoin with one generated test per row of a table. Each row lays its change over a
 * shared set of base rules, and membershipOf turns the result into the membership that canJoin
 * reads together with the visitor's facts.
 */
import { expect, test } from '@playwright/test';
import { membershipOf, type MembershipRequirements } from '../../contract/public-info.ts';
import { canJoin } from './public-details.ts';

const rules: MembershipRequirements = {
  ANYONE: 'N',
  MEMBERSHIP_COST: '',
  MEMBERSHIP_INSTRUCTIONS: '',
  MEMBERSHIP_TERM: '',
  MILITARY_AFF: 'N',
  LOCATION_JSON: '["Albany, NY"]',
  EMPLOYER: '',
  CHURCH: '',
  SCHOOL: '',
  VOLUNTEER_MEMBER: '',
};
const nurse = { state: 'VT', military: false, teacher: false };

for (const [who, change, facts, joins] of [
  ['anyone', { ANYONE: 'Y' }, undefined, true],
  ['somebody who has said nothing', {}, undefined, null],
  ['somebody who may live in the right town', {}, { ...nurse, state: 'NY' }, 'maybe'],
  ['a stranger', {}, nurse, false],
  ['a stranger whose employer may count', { EMPLOYER: 'Hudson Paper Works' }, nurse, 'maybe'],
  ['a soldier', { MILITARY_AFF: 'Y' }, { ...nurse, military: true }, true],
  ['an employee only', { LOCATION_JSON: '', EMPLOYER: 'Hudson Paper Works' }, nurse, undefined],
] as const)
  test(`whether a credit union accepts ${who}`, () => {
    const membership = membershipOf({ credit_union_membership_requirments: { ...rules, ...change } });
    // toBe compares strictly, so null, undefined and false count as three different answers here,
    // and a row fails if one replaces another.
    expect(canJoin(membership, facts)).toBe(joins);
  });
