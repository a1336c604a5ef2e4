import { billOf, changeBill, payBill } from '../bills.ts';
import { now } from '../clock.ts';
import { centsOf, showMoney } from '../derive.ts';
import { refuse } from '../errors.ts';
import { findAccount, unlist } from '../linking.ts';
import { on } from '../registry.ts';
import type { Holder } from '../seed/money-records.ts';
import { cashId } from '../seed/money.ts';

on(
  'POST budgeting/accounts/:id/user-data',
  ({ member, params, data: { accountName, budgetingBalance } }) => {
    const [record, link] = findAccount(member, params.id);
    if (accountName !== undefined && !accountName.trim()) refuse('Please enter a name.');
    if (budgetingBalance !== undefined && link.synced) refuse('Your bank keeps the balance of this account.');
    if (budgetingBalance !== undefined && member.money.holdings.some(({ accountId }) => accountId === params.id))
      refuse('This account is worth what lies in it.');
    if (accountName) record.tradeLineUserData.accountName = accountName.trim();
    if (budgetingBalance !== undefined) {
      const cents = centsOf(budgetingBalance);
      Object.assign(link, { budgetingBalance: cents / 100, budgetingBalanceDate: now().getTime() });
      Object.assign(record, { currentBalance: cents / 100, balance: showMoney(cents) });
    }
    return {};
  },
  { edits: true },
);

on(
  'DELETE budgeting/accounts/:id',
  ({ member, params: { id } }) => {
    const [record] = findAccount(member, id);
    if (id === cashId(member.privateId)) refuse('This account is always there.');
    const { money } = member;
    money.transactions = money.transactions.filter(({ accountId }) => accountId !== id);
    money.activities = money.activities.filter(({ accountId }) => accountId !== id);
    money.holdings = money.holdings.filter(({ accountId }) => accountId !== id);
    unlist(member, id);
    delete record.budgetingId;
    delete record.tradeLineUserData.financialAccountUserData;
    return {};
  },
  { edits: true },
);

on(
  'POST budgeting/accounts/:id/refresh',
  ({ member, params }) => {
    const [, link] = findAccount(member, params.id);
    if (!link.synced || link.connectLinkExpired) refuse('Your bank wants you to sign in again.');
    link.budgetingBalanceDate = now().getTime();
    member.money.sync = { begun: Date.now(), arriving: [], brought: 0 };
    return {};
  },
  { edits: true },
);

const bills = (holder: Holder, id: string) => [billOf(holder, id)].filter((bill) => bill !== null);

on('GET budgeting/rules/subscription-rules/:id', ({ member, params }) => bills(member, params.id));

on(
  'POST budgeting/rules/subscription-rules/:id',
  ({ member, params: { id }, data: { subscriptionForcePaid, ...change } }) => {
    findAccount(member, id);
    if (subscriptionForcePaid) payBill(member, id);
    changeBill(member, id, change);
    return bills(member, id);
  },
  { edits: true },
);
