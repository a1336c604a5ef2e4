import type { LinkRequest } from '../../contract/linking.ts';
import type { NewTransaction } from '../../contract/transactions.ts';
import { upToDate } from '../calls/up-to-date.ts';
import { setClock } from '../core/clock.ts';
import { beginLink, endLink } from '../days/bank.ts';
import { type Member, state } from '../state.ts';
import { reset, type Variant } from './reset.ts';

// For tests: how to begin on a day, go on to a later one, enter a transaction, and link a bank.

/** Begins the sample anew, at noon on that day. Returns its first member; `memberNamed` finds the others. */
export function start(day: string, variants?: readonly Variant[]): Member {
  setClock(`${day}T12:00:00`);
  reset(variants);
  return state.members[0] as Member;
}

/** Begins with a member who has a paid plan, but hasn't linked a bank yet. */
export const startUnlinked = (): Member => start('2026-12-25', ['empty', 'paid']);

/** The member opens the app at noon on that day. */
export function goTo(member: Member, day: string): void {
  setClock(`${day}T12:00:00`);
  upToDate(member);
}

/** A transaction that nobody has filled in yet: its day, amount, merchant, category and account are still missing. */
export const blankTransaction = {
  requestId: '',
  income: false,
  labels: [],
  note: '',
} satisfies Partial<NewTransaction>;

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
