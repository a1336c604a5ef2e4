import { dayFromNow } from '../core/clock.ts';
import { accountId, accountsOf, openLoans } from '../figures/account.ts';
import { reportBalance, setBalance } from '../figures/balance-changes.ts';
import { balance } from '../figures/balances.ts';
import { roles } from '../records/money-categories.ts';
import { type CreditBuilderSeed, notBegun } from './credit-builder.ts';
import { type MoneySeed, noMoney, seedMoney } from './money.ts';
import type { AccountSeed } from './people.ts';
import { type ReportSeed, seedReport } from './report.ts';

interface Seeded {
  members: (AccountSeed & ReportSeed & MoneySeed & CreditBuilderSeed)[];
}

export const moneyVariants = {
  /**
   * Nobody has linked an account or entered a transaction yet. Only the cash account and the loans from the report
   * exist.
   */
  empty: ({ members }: Seeded): void => {
    for (const member of members) {
      const { other, tradelines } = member.report.accounts;
      member.report.accounts.other = { cash: other.cash?.map((account) => account) };
      for (const loan of Object.values(tradelines.opened).flat()) {
        delete loan.budgetingId;
        delete loan.tradeLineUserData.financialAccountUserData;
      }
      // What they hold today is known, and nothing before it.
      const today = accountsOf(member).map((account) => ({ account, cents: balance(member, account) }));
      member.money = noMoney();
      for (const { account, cents } of today)
        if (account.tradeLineLogicalId) reportBalance(member, account, cents);
        else setBalance(member, accountId(account), cents);
    }
  },

  /** The member enters by hand what happens in the first bank account, so bills are overdue until that is done. */
  'by-hand': ({ members }: Seeded): void => {
    for (const { report, money } of members) {
      const link = report.accounts.other.bank?.[0]?.tradeLineUserData.financialAccountUserData;
      if (!link) continue;
      Object.assign(link, { synced: false, source: 'Manual' });
      for (const payment of money.transactions) if (payment.accountId === link.budgetingId) payment.userCreated = true;
    }
  },

  /** The bank of the first card wants the member to sign in again, and the balance is three days old. */
  'expired-link': ({ members }: Seeded): void => {
    for (const { report } of members) {
      const linked = report.accounts.tradelines.opened['credit-card']?.[0]?.tradeLineUserData.financialAccountUserData;
      if (!linked) continue;
      linked.connectLinkExpired = true;
      linked.budgetingBalanceDate = Date.parse(dayFromNow(-3));
    }
  },

  /** The first card's bank has a problem that neither the member nor we can fix. */
  'bank-issue': ({ members }: Seeded): void => {
    for (const { report } of members) {
      const linked = report.accounts.tradelines.opened['credit-card']?.[0]?.tradeLineUserData.financialAccountUserData;
      const tooltipText = 'Harbor Bank is working on its systems. Your balance will be up to date again soon.';
      if (linked) linked.finicityDetails = { displayStatus: 'Bank Issue', tooltipText };
    }
  },

  /** The only investment account is a manual one. */
  'manual-investments': ({ members }: Seeded): void => {
    for (const { report, money } of members) {
      const { other } = report.accounts;
      if (other.inv)
        other.inv = other.inv.filter((account) => !account.tradeLineUserData.financialAccountUserData?.synced);
      const remaining = new Set(other.inv?.map(({ budgetingId }) => budgetingId));
      money.holdings = money.holdings.filter(({ accountId }) => remaining.has(accountId));
    }
  },

  /** The cost of the last holding is unknown, and half of its purchases are missing. */
  'missing-cost': ({ members }: Seeded): void => {
    for (const { money } of members) {
      const last = money.holdings.at(-1);
      if (!last) continue;
      last.costBasis = null;
      money.activities = money.activities.filter(({ id }) => !id.endsWith(`${last.symbol}-0`));
    }
  },

  /** The bureau knows too little about the member for a score, and we report no payments yet. */
  'no-score': ({ members }: Seeded): void => {
    for (const member of members) {
      member.scores = [];
      member.creditBuilder = { ...member.creditBuilder, opening: notBegun, account: null, bills: [] };
      const own = openLoans(member).find(({ isCreditBuilderReportAccount }) => isCreditBuilderReportAccount);
      delete member.report.accounts.tradelines.opened.revolv;
      member.events = member.events.filter(
        ({ scoreChange, tradelineId }) => !scoreChange && (!tradelineId || tradelineId !== own?.tradeLineLogicalId),
      );
    }
  },

  /** The bureau hasn't sent a report yet. */
  'no-report': ({ members }: Seeded): void =>
    members.forEach(({ report }) => (report.userData.reportStatus = 'NO_REPORT')),

  /** A refresh of the linked accounts is running, and brings new transactions. */
  syncing: ({ members }: Seeded): void => {
    for (const { money } of members) {
      const arriving = money.transactions.splice(0, 2);
      money.sync = { begun: Date.now(), arriving, brought: 0 };
    }
  },

  /** Another member shares their account, but only for viewing. */
  shared: ({ members }: Seeded): void => {
    for (const share of members.flatMap(({ authorized }) => authorized)) {
      share.status = 'ACCEPTED';
      share.guest = members.find(({ email }) => email === share.email)?.privateId;
    }
  },

  /** The first member has ten thousand transactions, 300 categories and 500 labels. */
  '10k': ({ members }: Seeded): void => {
    const [member] = members;
    if (!member) return;
    Object.assign(member, seedMoney(member, seedReport(member), 260));
    const { categories, labels } = member.money;
    const model = categories.find(({ userCategoryId }) => userCategoryId === roles.uncategorized);
    const count = categories.reduce((sum, { group }) => sum + group.length, 0);
    for (let i = count; model && i < 300; i++) {
      const own = { userCategoryId: 3_000_000_000 + i, userCategoryName: `Category ${i}`, userMade: true };
      categories.push({ ...model, ...own, group: [{ ...model, ...own, group: [], isSubcategory: true }] });
    }
    for (let id = labels.length + 1; id <= 500; id++) labels.push({ id, labelText: `Label ${id}` });
  },
};
