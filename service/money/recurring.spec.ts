import { expect, test } from '@playwright/test';
import { upToDate } from '../calls/up-to-date.ts';
import { setClock } from '../core/clock.ts';
import { accountId, accountsOf } from '../figures/account.ts';
import { reset } from '../sample/reset.ts';
import { seedBilling } from '../seed/billing.ts';
import { type Member, state } from '../state.ts';
import { billOf } from './bills.ts';
import { recordOf } from './recurring.ts';

// What the app says about bills and pay months later. These tests call the service's functions.

const member = (): Member => state.members[0] as Member;

function go(day: string): void {
  setClock(`${day}T12:00:00`);
  upToDate(member());
}

test.beforeEach(() => {
  setClock('2026-12-24T12:00:00');
  reset();
  upToDate(member());
});

test('without updates, no bill is overdue because its payment isn’t known yet', () => {
  const late = (): string[] => [
    ...member().money.rules.flatMap((rule) => {
      const { subscriptionPaymentOverdue, isInactive, qfDisplayMerchantName: name } = recordOf(member(), rule);
      return subscriptionPaymentOverdue || isInactive ? name : [];
    }),
    ...accountsOf(member()).flatMap((account) =>
      billOf(member(), accountId(account))?.subscriptionPaymentOverdue ? account.accountName : [],
    ),
  ];
  const before = late();
  member().billing = seedBilling(member(), 'QUILLFIN_BASIC');
  for (const day of ['2027-02-05', '2027-04-05']) {
    go(day);
    expect(late()).toEqual(before);
  }
  member().billing = seedBilling(member(), 'QUILLFIN_PREMIUM');
  go('2027-04-06');
  expect(late()).toEqual(before);
});
