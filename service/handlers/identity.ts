import { lockState, setLock } from '../credit/credit-lock.ts';
import { refuse } from '../core/errors.ts';
import { identityStacks, monitoredAccounts } from '../credit/monitoring.ts';
import { reportedAddresses, uspsOf } from '../people/plan-features.ts';
import { on } from '../calls/registry.ts';
import { unreadEvents } from '../credit/timeline-events.ts';

const viewer = { by: 'viewer', plan: 'basic' } as const;
const owner = { by: 'owner', plan: 'basic' } as const;

on(
  'get-identity-protection-events',
  ({ member, data: { limit = 10, offset = 0, pageCategory } }) => ({
    stacks: identityStacks(member)
      .filter(({ id, total }) => (pageCategory ? id === pageCategory : total))
      .map((stack) => ({ ...stack, events: stack.events.slice(offset, offset + limit) })),
  }),
  viewer,
);

on(
  'get-identity-protection',
  ({ member }) => {
    const accounts = monitoredAccounts(member).map(({ id }) => id);
    return {
      ...lockState(member),
      customerId: member.signon.accountId,
      transactions: {
        unconfirmedAlerts: unreadEvents(member).filter(({ category }) => category === 'spending').length,
        accountsMonitored: accounts.length,
        transactionsScanned: member.money.transactions.filter(({ accountId }) => accounts.includes(accountId)).length,
      },
      usps: uspsOf(member),
    };
  },
  viewer,
);

on(
  'save-usps-address',
  ({ member, data: { index } }) => {
    if (!reportedAddresses(member)[index]) refuse('This address is no longer in your report.');
    member.mailAddress = index;
    return uspsOf(member);
  },
  { by: 'editor', plan: 'basic' },
);

on('get-credit-lock-status', ({ member }) => lockState(member), viewer);
on('make_credit_lock_lock', ({ member, data: { hours } }) => setLock(member, 'locked', hours), owner);
on('make_credit_lock_unlock', ({ member }) => setLock(member, 'unlocked'), owner);
