/*
 * Stands in for a bank-linking widget, with a fixed list of banks instead of real ones. Beginning
 * a link stores the member's wish under a new ticket, and ending it writes the outcome into that
 * same `money.link`, so nothing happens without a beginning. A bank that succeeds then gets its
 * accounts listed, and two transactions wait in `money.sync`.
 */
import { randomUUID } from 'node:crypto';
import type { LinkedInstitution, LinkWish } from '../../contract/linking.ts';
import type { TradelineRecord } from '../../contract/report.ts';
import { dayFromNow } from '../core/clock.ts';
import { accountsOf } from '../figures/account.ts';
import { findAccount, list } from './linking.ts';
import { otherAccount } from '../seed/money-accounts.ts';
import { roles } from '../seed/money-categories.ts';
import type { Holder } from '../seed/money-records.ts';
import { transaction } from '../seed/money-transaction.ts';

type Make = (id: string) => TradelineRecord;

const synced = true;
/** The banks that everybody finds in the widget, and what the member has there. */
const banks: Record<string, { name: string; accounts: Make[] }> = {
  lakeside: {
    name: 'Lakeside Credit Union',
    accounts: [
      (id) =>
        otherAccount(id, 'bank', 'Lakeside Checking', 92_040, { type: 'Bank Account', subtype: 'Checking', synced }),
      (id) =>
        otherAccount(id, 'install', 'Personal Loan 4471', 231_000, {
          type: 'Loan',
          subtype: 'Installment Loan',
          synced,
        }),
    ],
  },
  summit: {
    name: 'Summit Bank',
    accounts: [
      (id) => otherAccount(id, 'bank', 'Summit Savings', 31_575, { type: 'Bank Account', subtype: 'Savings', synced }),
    ],
  },
};

export function beginLink({ money }: Holder, wish: LinkWish): string {
  const ticket = randomUUID();
  // A member has one link at a time, so beginning again replaces the ticket and wish of the former
  // one.
  money.link = { ticket, wish, institutions: [] };
  return `/linking.html?ticket=${ticket}`;
}

/** The accounts of a bank come with its first news. */
function connect(holder: Holder, bank: string): void {
  const { name, accounts } = banks[bank] ?? { name: '', accounts: [] };
  // The ids depend only on the bank and the place, such as `b-lakeside-1` for the loan. This is
  // how accounts are recognized when the bank is linked again, and aren't listed twice.
  const records = accounts.map((make, place) => make(`b-${bank}-${place}`));
  const known = new Set(accountsOf(holder).map(({ budgetingId }) => budgetingId));
  for (const record of records) if (!known.has(record.budgetingId)) list(holder, record);
  const [first] = records;
  // Both belong to the bank's first account: 6.40 a day ago and 7.40 two days ago.
  const arriving = ['Corner Bakery', 'City Transit'].map((merchant, place) =>
    transaction(merchant, {
      id: `t-${randomUUID()}`,
      transactionDatetime: `${dayFromNow(-1 - place)}T12:00:00.000Z`,
      amount: 6.4 + place,
      accountId: first?.budgetingId ?? '',
      userCategoryId: roles.uncategorized,
      userCategoryName: 'Uncategorized',
      merchantLogo: null,
      note: name,
    }),
  );
  holder.money.sync = { begun: Date.now(), arriving, brought: 0 };
}

/** "linked": all goes well. "broken": one bank has a problem. */
export function endLink(holder: Holder, outcome: string): void {
  const { link } = holder.money;
  if (!link) return;
  const failed = outcome === 'broken';
  const { institutionId } = link.wish;
  // An id that is no bank's is taken for an account that needs its connection back. That account
  // is repaired in place, without new transactions, and a failure leaves it untouched.
  if (institutionId && !banks[institutionId]) {
    const [record, account] = findAccount(holder, institutionId);
    link.institutions = [{ id: institutionId, name: record.accountName, failed }];
    if (!failed) Object.assign(account, { connectLinkExpired: false, synced, source: 'Finicity' });
    return;
  }
  // Without a chosen bank, "broken" shows a mixed outcome: Lakeside succeeds and Summit, the last,
  // fails. A chosen bank is alone in the list, so it fails itself.
  const asked = institutionId ? [institutionId] : failed ? ['lakeside', 'summit'] : ['lakeside'];
  link.institutions = asked.map((id): LinkedInstitution => ({
    id,
    name: banks[id]?.name ?? '',
    failed: failed && id === asked.at(-1),
  }));
  for (const one of link.institutions) if (!one.failed) connect(holder, one.id);
}
