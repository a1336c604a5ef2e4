import type { IdentityStack, UspsMonitoring } from '../../contract/identity.ts';
import type { ReportAddress, TimelineEventRecord } from '../../contract/report.ts';
import { refuse } from '../errors.ts';
import { monitoredAccounts } from '../monitoring.ts';
import { on } from '../registry.ts';
import type { Member } from '../state.ts';

const isOpen = ({ accurate }: TimelineEventRecord): boolean => !accurate || accurate === 'false';
const isPaid = ({ signon }: Member): boolean => signon.userPlan !== 'QUILLFIN_BASIC';

const stacks = ['dark_web', 'financial', 'public_records', 'personal_info'];
/** What was found on the dark web is about the member's data too, but stands on its own. */
const stackOf = ({ category, eventType }: TimelineEventRecord): string =>
  eventType === 'DARK_WEB' ? 'dark_web' : category;

on('get-identity-protection-events', ({ member, data: { limit = 10, offset = 0, pageCategory } }) => ({
  stacks: (pageCategory ? [pageCategory] : stacks)
    .map((id): IdentityStack => {
      const events = member.events.filter((event) => isOpen(event) && stackOf(event) === id);
      return { id, events: events.slice(offset, offset + limit), total: events.length };
    })
    .filter(({ total }) => total || pageCategory),
}));

on('get-identity-protection', ({ member }) => {
  const accounts = monitoredAccounts(member).map(({ id }) => id);
  return {
    lock: member.lock,
    transactions: {
      unconfirmedAlerts: member.events.filter((event) => event.category === 'spending' && isOpen(event)).length,
      accountsMonitored: accounts.length,
      transactionsScanned: member.money.transactions.filter(({ accountId }) => accounts.includes(accountId)).length,
    },
    usps: uspsOf(member),
  };
});

const spelled = (address: ReportAddress) => ({
  addressLine1: [address.houseNumber, address.direction, address.streetName, address.streetType]
    .filter(Boolean)
    .join(' '),
  addressLine2: address.unit,
  city: address.city,
  state: address.stateCode,
  zipcode: address.postalCode,
});

const uspsOf = ({ report, mailAddress }: Member): UspsMonitoring => {
  const { addresses } = report.userData;
  return {
    errorStatus: !addresses[mailAddress]?.postalCode,
    activeIndex: mailAddress,
    addresses: addresses.map(spelled),
  };
};

on(
  'save-usps-address',
  ({ member, data: { index } }) => {
    if (!member.report.userData.addresses[index]) refuse('This address is no longer in your report.');
    member.mailAddress = index;
    return uspsOf(member);
  },
  { edits: true },
);

on('get-credit-lock-status', ({ member: { lock } }) => ({ lock }));

/** What the member froze at the bureau, only the bureau can thaw. */
function setLock(member: Member, lock: 'locked' | 'unlocked'): { lock: Member['lock'] } {
  if (!isPaid(member)) refuse('Credit Lock is part of Quillfin Premium.');
  if (member.lock.startsWith('frozen')) refuse('Your report is frozen at TransUnion. Please unfreeze it there first.');
  member.lock = lock;
  return { lock };
}

on('make_credit_lock_lock', ({ member }) => setLock(member, 'locked'), { edits: true });
on('make_credit_lock_unlock', ({ member }) => setLock(member, 'unlocked'), { edits: true });
