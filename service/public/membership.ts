import type { Eligibility } from '../../contract/institutions.ts';
import { type Institution, slugOf } from '../seed/institutions.ts';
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

/** Whoever reads an offer: a member, or a visitor who may have told us about themselves. */
export interface Reader {
  eligible?: Eligibility;
  self?: Member;
}

/** The profile of a credit union that accepts only some people, unless we know that it accepts this reader. */
export function mustJoin(institution: Institution | undefined, { eligible, self }: Reader = {}): string | undefined {
  if (!institution?.membership) return undefined;
  const is_open = eligible ? mayJoin(institution, eligible) : self && isOpenTo(institution, self);
  return is_open ? undefined : slugOf(institution);
}
