import type { Eligibility } from '../../contract/institutions.ts';
import type { Institution } from '../seed/institutions.ts';
import { type Member, state } from '../state.ts';

const nobody: Eligibility = { state: '', military: false, teacher: false };

export function mayJoin({ membership = {} }: Institution, facts = nobody): boolean {
  const { state, groups } = membership;
  return (!state || state === facts.state) && (!groups || groups.some((group) => facts[group]));
}

/**
 * Whether the institution accepts this member. Banks accept everybody. For credit unions, it is null as long as the
 * member hasn't said enough about themselves.
 */
export function isOpenTo(institution: Institution, { privateId, report }: Member): boolean | null {
  const { membership } = institution;
  const said = state.community.eligibility[privateId];
  if (!membership || said) return mayJoin(institution, said);
  const lives_there = membership.state === report.userData.addresses[0]?.stateCode;
  return (lives_there && !membership.groups) || null;
}
