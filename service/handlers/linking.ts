import { planFeatures } from '../../contract/plan-features.ts';
import { beginLink, endLink } from '../days/bank.ts';
import { refuse } from '../core/errors.ts';
import { forLinking } from '../accounts/linking.ts';
import { on } from '../calls/registry.ts';

on('POST budgeting/accounts/link', ({ member, data }) => ({ url: beginLink(member, data) }), {
  by: 'owner',
  plan: planFeatures['automatic-sync'].plan,
});

on(
  'GET budgeting/accounts/link-result',
  ({ member }) => ({
    institutions: member.money.link?.institutions ?? [],
    accounts: forLinking(member),
  }),
  { by: 'owner', plan: 'basic' },
);

on(
  'GET /linked',
  ({ state, data: { ticket, outcome } }) => {
    const member = state.members.find(({ money }) => ticket && money.link?.ticket === ticket);
    if (!member?.money.link) return refuse('This address has been used.');
    member.money.link.ticket = '';
    endLink(member, outcome);
    return {};
  },
  { by: 'visitor', plan: 'basic' },
);
