import type { Eligibility } from '../../contract/institutions.ts';
import { type Member, state, type Visit } from '../state.ts';
import type { Reader } from './membership.ts';

export interface Caller {
  visit: Visit;
  self?: Member;
}

const idOf = ({ visit, self }: Caller): string => self?.privateId ?? visit.id;

/** What somebody has said about themselves, for credit unions that accept only some people. */
export const eligibilityOf = (caller: Caller): Eligibility | undefined => state.community.eligibility[idOf(caller)];

/** Whoever reads an offer, with what they have said about themselves. */
export const readerOf = (caller: Caller): Reader => ({ eligible: eligibilityOf(caller), self: caller.self });

export function saveEligibility(caller: Caller, facts: Eligibility): void {
  state.community.eligibility[idOf(caller)] = facts;
}

/** A member who hasn't answered yet keeps what they said before signing in. */
export function keepEligibility(visit: Visit, self: Member): void {
  const said = eligibilityOf({ visit });
  if (said && !eligibilityOf({ visit, self })) saveEligibility({ visit, self }, said);
}
