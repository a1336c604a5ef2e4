import { expect, test } from '@playwright/test';
import { estimate } from '../credit/simulate.ts';
import { transaction } from '../records/money-transaction.ts';
import { reset } from '../sample/reset.ts';
import { type Member, state } from '../state.ts';
import { changeBill } from './bills.ts';
import { changeMerchant, merchantDetails } from './merchants.ts';

// All records inherit something under these names.
for (const name of ['__proto__', 'constructor'])
  test(`what a member enters for "${name}" reaches nobody else`, () => {
    reset();
    const [self, other] = state.members as [Member, Member];
    const merchant = { userDisplayMerchantName: name };
    const purchase = { id: name, transactionDatetime: '2026-12-01T12:00:00', amount: 5, accountId: '' };
    for (const { money } of [self, other]) money.transactions.unshift(transaction(name, purchase));
    const others = () => [merchantDetails(other, merchant), [Object, Object.prototype].map(Reflect.ownKeys)];
    const before = others();

    const details = { phone: '5185550199', notes: 'Closed on Mondays', rating: 4 };
    changeMerchant(self, merchant, details);
    changeBill(self, name, { subscriptionSendReminder: true });
    estimate(self, { changeLimit: { account: name, amount: 1 } });

    expect(merchantDetails(self, merchant)).toMatchObject(details);
    expect(others()).toEqual(before);
  });
