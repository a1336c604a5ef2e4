import type { LinkRequest } from '../../contract/linking.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { setClock } from '../core/clock.ts';
import { reset } from './reset.ts';
import { type Member, state } from '../state.ts';
import { beginLink, endLink } from '../days/bank.ts';

// For tests in which a member links their first bank.

export function goTo(member: Member, day: string): void {
  setClock(`${day}T12:00:00`);
  upToDate(member);
}

/** Nothing is linked yet. */
export function begin(): Member {
  setClock('2026-12-25T12:00:00');
  reset(['empty', 'paid']);
  return state.members[0] as Member;
}

/** Links Lakeside, unless `wish` names another bank. */
export function link(member: Member, wish: LinkRequest = {}): void {
  beginLink(member, wish);
  endLink(member, 'linked');
}

/** The first transactions of a linked bank take some seconds. */
export function finishSync(member: Member): void {
  upToDate(member);
  Object.assign(member.money.sync ?? {}, { begun: 0 });
  upToDate(member);
}

export function linkAndSync(member: Member, wish?: LinkRequest): void {
  link(member, wish);
  finishSync(member);
}
