/*
 * Answers the calls about identity protection: events by category, a summary of monitoring, the
 * mail address and the credit lock. Viewers can read, an editor chooses the address, and the lock
 * is left to the owner.
 */
import { lockState, setLock } from '../credit/credit-lock.ts';
import { refuse } from '../core/errors.ts';
import { identityStacks, monitoredAccounts } from '../credit/monitoring.ts';
import { reportedAddresses, uspsOf } from '../people/plan-features.ts';
import { on } from '../calls/registry.ts';
import { unreadEvents } from '../credit/timeline-events.ts';

// A category that is asked for by name is returned even if it is empty; otherwise empty ones are
// left out. The page is cut from each stack separately, while `total` stays as it was.
on('get-identity-protection-events', 'viewer', ({ member, data: { limit = 10, offset = 0, pageCategory } }) => ({
  stacks: identityStacks(member)
    .filter(({ id, total }) => (pageCategory ? id === pageCategory : total))
    .map((stack) => ({ ...stack, events: stack.events.slice(offset, offset + limit) })),
}));

on('get-identity-protection', 'viewer', ({ member }) => {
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
});

on('save-usps-address', 'editor', ({ member, data: { index } }) => {
  // The address is stored as its position in the report, so the position must exist there.
  if (!reportedAddresses(member)[index]) refuse('This address is no longer in your report.');
  member.mailAddress = index;
  return uspsOf(member);
});

on('get-credit-lock-status', 'viewer', ({ member }) => lockState(member));
on('make_credit_lock_lock', 'owner', ({ member, data: { hours } }) => setLock(member, 'locked', hours));
on('make_credit_lock_unlock', 'owner', ({ member }) => setLock(member, 'unlocked'));
