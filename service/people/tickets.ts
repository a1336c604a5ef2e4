import { randomUUID } from 'node:crypto';
import { refuse } from '../core/errors.ts';
import { type Member, state, type Ticket, type TicketStep as Step, type Visit } from '../state.ts';
import { memberById } from './visits.ts';

const lifetime = 30 * 60_000;
const mostTries = 5;

export function beginTicket(visit: Visit, email: string, member?: Member): Ticket {
  const ticket: Ticket = {
    email,
    member: member?.privateId ?? null,
    token: randomUUID(),
    passed: [],
    wrong: 0,
    until: Date.now() + lifetime,
  };
  state.tickets.set(visit.id, ticket);
  return ticket;
}

/**
 * Opening the mailed link moves the recovery to that browser, and ends it in the browser where it began. Wrong tries
 * still count there, but proofs don't.
 */
export function takeTicket(visit: Visit, token: string, publicId: string): Ticket | undefined {
  const [before, ticket] =
    [...state.tickets].find(
      ([, ticket]) =>
        ticket.token === token && ticket.until > Date.now() && ticketMember(ticket)?.signon.id === publicId,
    ) ?? [];
  if (!before || !ticket || before === visit.id) return ticket;
  const taken = { ...ticket, passed: [], phone: undefined, inquiry: undefined };
  state.tickets.delete(before);
  state.tickets.set(visit.id, taken);
  return taken;
}

/** The recovery in this visit. Refuses if it has expired, or if one of these steps hasn't been passed. */
export function ticketOf(visit: Visit, ...steps: Step[]): Ticket {
  const ticket = state.tickets.get(visit.id);
  if (!ticket || ticket.until < Date.now()) return refuse('recovery expired');
  if (!steps.every((step) => ticket.passed.includes(step))) refuse('not verified');
  return ticket;
}

export const ticketMember = ({ member }: Ticket): Member | undefined => memberById(member ?? undefined);

/** Whether a step is passed. Once it is, `test` isn't called again, because a correct code can only be used once. */
export const passes = (ticket: Ticket, step: Step, test: () => boolean): boolean => {
  const right = ticket.passed.includes(step) || test();
  note(ticket, step, right);
  return right;
};

/** Records the result of a step. The fifth wrong answer ends the recovery. */
export function note(ticket: Ticket, step: Step, right: boolean): void {
  if (right && !ticket.passed.includes(step)) ticket.passed.push(step);
  if (!right) ticket.wrong += 1;
  if (ticket.wrong >= mostTries) refuse('limit exceeded');
}

export const endTicket = (ticket: Ticket): void => void (ticket.until = 0);

/**
 * Ends all recoveries of an account, except for `own`. They may have begun with a mailbox or phone that is no longer the
 * member's.
 */
export function endTickets({ privateId }: Member, own?: Ticket): void {
  for (const ticket of state.tickets.values()) if (ticket !== own && ticket.member === privateId) endTicket(ticket);
}
