/*
 * Lets tests call the registered handlers without a server. A visit is made and optionally signed
 * in, and each call then goes through find and answer with the headers of that session.
 */
import type { CallName, Calls, Fields } from '../../contract/calls.ts';
import { answer, find } from '../calls/registry.ts';
import { memberById, signIn, visitOf } from '../people/visits.ts';
import { type Member, state } from '../state.ts';

export const memberNamed = (name: string): Member =>
  state.members.find(({ email }) => email.startsWith(`${name}@`)) as Member;

/** For tests: somebody who makes calls. Without a member, it is a visitor. Refusals are answers, too. */
export function askAs(member?: Member) {
  const visit = visitOf(undefined);
  if (member) signIn(visit, member, true);
  return <N extends CallName>(name: N, data?: Fields<N>, params: Record<string, string> = {}) => {
    // Fills the path as a client would: with the id "a b", "budgeting/assets/:id" becomes
    // "budgeting/assets/a%20b".
    const called = name.replace(/:(\w+)/g, (_, key: string) => encodeURIComponent(params[key] ?? ''));
    const entry = find(called);
    if (!entry) throw new Error(`No call "${called}"`);
    const { session } = visit;
    const headers: Record<string, string | undefined> = {
      sessionid: session?.id,
      privateid: memberById(session?.member)?.privateId,
    };
    // The data is cloned so that no handler can keep or change an object that the test still
    // holds.
    const { body } = answer(entry, called, structuredClone(data ?? {}), { visit, header: (key) => headers[key] });
    return body as Calls[N]['answer'] & { error?: true; message?: string };
  };
}
