import { beginAt, now } from '../core/clock.ts';
import { deleteUploads } from '../core/uploads.ts';
import { noteSignIn } from '../people/sign-ins.ts';
import { seedBilling } from '../seed/billing.ts';
import { creditBuilderVariants } from '../seed/credit-builder.ts';
import { moneyVariants } from '../seed/money-variants.ts';
import { programmeVariants } from '../seed/programme.ts';
import { timelineVariants } from '../seed/timeline.ts';
import { seed, type State, state, untried } from '../state.ts';

/** Changes to the sample data that a reset can apply, in the order in which they are given. */
const variants = {
  /** The member's plan is the free one. */
  basic: ({ members }: State): void =>
    members.forEach((member) => (member.billing = seedBilling(member, 'QUILLFIN_BASIC'))),
  /** Everybody has a paid plan. */
  paid: ({ members }: State): void =>
    members.forEach((member) => (member.billing = seedBilling(member, 'QUILLFIN_PREMIUM'))),
  ...creditBuilderVariants,
  ...moneyVariants,
  ...programmeVariants,
  ...timelineVariants,
};
export type Variant = keyof typeof variants;

export function reset(names: readonly Variant[] = []): void {
  beginAt(now().getTime());
  Object.assign(state, seed());
  deleteUploads();
  for (const visit of state.visits.values()) {
    Object.assign(visit, untried());
    const member = state.members.find(({ privateId }) => privateId === visit.session?.member);
    if (member && visit.session) noteSignIn(member, visit.session.id, visit.device);
    // Whoever signed up since the beginning no longer exists.
    else visit.session = null;
  }
  for (const name of names) variants[name](state);
}
