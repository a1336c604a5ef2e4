/*
 * Lets an owner start linking accounts at an address that `beginLink` returns, takes the outcome
 * under a ticket, and then lists the institutions and accounts of that link. The member's
 * `money.link` is what the calls share.
 */
import { planFeatures } from '../../contract/plan-features.ts';
import { beginLink, endLink, justLinked } from '../days/bank.ts';
import { refuse } from '../core/errors.ts';
import { forLinking } from '../accounts/linking.ts';
import { on } from '../calls/registry.ts';
import { needsAccount } from '../figures/plan-prices.ts';
import { trialFor } from '../people/billing.ts';

on(
  'POST budgeting/accounts/link',
  {
    by: 'owner',
    plan: planFeatures['automatic-sync'].plan,
    // Some trials only begin with a linked account.
    unless: ({ member, data: { priceNickname } }) => {
      // Without a `priceNickname` there is no trial to look up, so the result is false.
      const trial = priceNickname && trialFor(member, priceNickname, true);
      return !!trial && needsAccount(trial);
    },
  },
  ({ member, data }) => ({ url: beginLink(member, data) }),
);

on('GET budgeting/accounts/link-result', 'owner', ({ member }) => ({
  institutions: member.money.link?.institutions ?? [],
  accounts: forLinking(member, { linked: justLinked(member) }),
}));

on('GET /linked', 'visitor', ({ state, data: { ticket, outcome } }) => {
  // The caller is only a visitor here, so the ticket alone tells whose link this is.
  const member = state.members.find(({ money }) => money.link?.wishes.has(ticket));
  if (!member) return refuse('This address has been used.');
  endLink(member, outcome, ticket);
});
