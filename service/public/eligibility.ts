import type { Eligibility } from '../../contract/institutions.ts';
import type { Institution } from '../seed/institutions.ts';
import { type Member, state, type Visit } from '../state.ts';
import { mayJoin } from './directories.ts';

interface Caller {
  visit: Visit;
  self?: Member;
}

const idOf = ({ visit, self }: Caller): string => self?.privateId ?? visit.id;

/** What somebody has said about themselves, for credit unions that accept only some people. */
export const eligibilityOf = (caller: Caller): Eligibility | undefined => state.community.eligibility[idOf(caller)];

export function saveEligibility(caller: Caller, facts: Eligibility): void {
  state.community.eligibility[idOf(caller)] = facts;
}

/** A member who hasn't answered yet keeps what they said before signing in. */
export function keepEligibility(visit: Visit, self: Member): void {
  const said = eligibilityOf({ visit });
  if (said && !eligibilityOf({ visit, self })) saveEligibility({ visit, self }, said);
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
