import { randomUUID } from 'node:crypto';
import { shiftDays } from '../../contract/days.ts';
import { steps } from '../../contract/periods.ts';
import type { LinkedInstitution, LinkRequest } from '../../contract/linking.ts';
import { dayFromNow, monthsBefore, now } from '../core/clock.ts';
import { sum } from '../core/cents.ts';
import type { Member } from '../state.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { reported } from './reported.ts';
import { accountId, accountsOf, everyAccount, isDebt, nameOf, openLoans, repaidBy } from '../figures/account.ts';
import { noteBalances, setBalance } from '../figures/balance-changes.ts';
import { reportedBalance } from '../figures/balances.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { dayOf, spent } from '../figures/spending.ts';
import { beginSync, findAccount, groupOf, list } from '../accounts/linking.ts';
import { noGoal } from '../money/transactions.ts';
import { otherAccount } from '../seed/money-accounts.ts';
import type { Account, BankRecord, Point } from '../records/money-records.ts';

interface BankAccount {
  name: string;
  type: string;
  subtype: string;
  cents: number;
  /** The loan's name in the credit report. If it is there, its balance counts instead of `cents`. */
  reportedAs?: string;
}

/** The banks that can be linked in the sample, with the accounts that each member has there. */
const banks: Record<string, { name: string; accounts: BankAccount[] }> = {
  lakeside: {
    name: 'Lakeside Credit Union',
    accounts: [
      { name: 'Lakeside Checking', type: 'Bank Account', subtype: 'Checking', cents: 92_040 },
      {
        name: 'Personal Loan 4471',
        type: 'Installment Loan',
        subtype: 'Installment Loan',
        cents: 231_000,
        reportedAs: 'Summit Personal Loan',
      },
    ],
  },
  summit: {
    name: 'Summit Bank',
    accounts: [{ name: 'Summit Savings', type: 'Bank Account', subtype: 'Savings', cents: 31_575 }],
  },
};

/** Members can link banks in several tabs at once. Widgets that they leave never end. */
const mostWidgets = 10;

export function beginLink({ money }: Member, wish: LinkRequest): string {
  const ticket = randomUUID();
  const others = [...(money.link?.wishes ?? [])].slice(1 - mostWidgets);
  money.link = { wishes: new Map([...others, [ticket, wish]]), institutions: [] };
  return `/linking.html?ticket=${ticket}`;
}

const idOf = (bank: string, place: number): string => `b-${bank}-${place}`;

/** The accounts of the banks that were linked last. */
export const justLinked = ({ money }: Member): string[] =>
  (money.link?.institutions ?? []).flatMap(({ id }) => banks[id]?.accounts.map((_, place) => idOf(id, place)) ?? []);

/** What the bank has reported in the meantime arrives the next time that somebody looks at the accounts. */
function syncAgain(
  { money }: Member,
  { dateClosed, tradeLineUserData: { financialAccountUserData: link } }: Account,
): void {
  if (!link || dateClosed) return;
  const budgetingBalanceDate = now().getTime();
  Object.assign(link, { connectLinkExpired: false, synced: true, source: 'Finicity', budgetingBalanceDate });
  for (const holding of money.holdings)
    if (holding.accountId === link.budgetingId) holding.marketValueSource = 'Finicity';
}

/**
 * What is owed on a loan that its bank knows as the account `id`: what its lender has reported, less what banks know to
 * have been paid since then.
 */
function owedOn(member: Member, loan: Account, id: string, payments: TransactionRecord[]): number {
  const [owed, debts] = [reportedBalance(member, loan), debtsPaid(member)];
  const paid = payments.filter(
    (payment) =>
      !payment.userCreated &&
      dayOf(payment) >= member.report.userData.reportDate &&
      (payment.accountIdTo === id || debts(payment)[0] === loan),
  );
  return owed - repaidBy(loan, sum(paid, spent), owed);
}

/** What has been in an account since it was deleted, by day: what was left, changed by what has happened there. */
function leftIn(member: Member, id: string, { until, cents }: BankRecord): Point[] {
  const today = dayFromNow(0);
  const changes = Map.groupBy(reported(member, id, shiftDays(until, 1), today), dayOf);
  return steps({ from: until, to: today }).map((day) => [day, (cents -= sum(changes.get(day) ?? [], spent))]);
}

/**
 * The last three months of those accounts that have no transactions from their bank here. If these were deleted, their goals
 * have kept what was saved with them.
 */
function historyOf(member: Member, ids: string[]): TransactionRecord[] {
  const known = new Set(member.money.transactions.flatMap(({ userCreated, accountId: id }) => (userCreated ? [] : id)));
  return ids
    .filter((id) => !known.has(id))
    .flatMap((id) => reported(member, id, monthsBefore(3), dayFromNow(0)))
    .map((record) => ({ ...record, ...noGoal }));
}

/**
 * Adds the accounts of a linked bank. The transactions of their last three months arrive at the end of the sync, so that
 * budget, bills and reports have something to show. Accounts that were linked before are synced again, and get what they
 * have missed, or all if it was deleted.
 */
function connect(member: Member, bank: string): void {
  const { accounts } = banks[bank] ?? { accounts: [] };
  const { transactions, left } = member.money;
  const known = new Map(everyAccount(member).map((account) => [accountId(account), account]));
  const added: string[] = [];
  accounts.forEach(({ name, type, subtype, cents }, place) => {
    const id = idOf(bank, place);
    const account = known.get(id);
    if (account) return syncAgain(member, account);
    const linked = otherAccount(id, groupOf(type), name, { type, subtype, synced: true });
    list(member, linked);
    const days = left?.[id] ? leftIn(member, id, left[id]) : [];
    if (days.length && !isDebt(linked)) noteBalances(member, linked, days);
    setBalance(member, id, days.at(-1)?.[1] ?? cents, { by_bank: true });
    added.push(id);
  });
  const months = historyOf(
    member,
    accounts.map((_, place) => idOf(bank, place)),
  );
  accounts.forEach(({ reportedAs }, place) => {
    const loan = openLoans(member).find(({ accountName }) => accountName === reportedAs);
    const id = idOf(bank, place);
    if (loan && added.includes(id))
      setBalance(member, id, owedOn(member, loan, id, [...months, ...transactions]), { by_bank: true });
  });
  beginSync(member, months);
}

/** The account from which the member started, if it was linked before. Its bank still knows it. */
const formerAccount = (member: Member, { issuer, tradelineLogicalId: loan }: LinkRequest): string | undefined =>
  accountsOf(member).find((account) => {
    const link = account.tradeLineUserData.financialAccountUserData;
    return link?.bank && !link.synced && (loan ? account.tradeLineLogicalId === loan : nameOf(account) === issuer);
  })?.budgetingId;

const newestTicket = ({ money }: Member): string => [...(money.link?.wishes.keys() ?? [])].at(-1) ?? '';

/**
 * Ends the linking of banks in the widget with this ticket, by default the newest. With the outcome "linked", all banks
 * are linked; with "broken", the last one fails.
 */
export function endLink(member: Member, outcome: string, ticket = newestTicket(member)): void {
  const { link } = member.money;
  const wish = link?.wishes.get(ticket);
  if (!link || !wish) return;
  link.wishes.delete(ticket);
  const failed = outcome === 'broken';
  const { institutionId = formerAccount(member, wish) } = wish;
  if (institutionId && !banks[institutionId]) {
    const [record] = findAccount(member, institutionId);
    link.institutions = [{ id: institutionId, name: record.accountName, failed }];
    if (failed) return;
    syncAgain(member, record);
    const months = historyOf(member, [institutionId]);
    if (months.length) beginSync(member, months);
    return;
  }
  const bankIds = institutionId ? [institutionId] : failed ? ['lakeside', 'summit'] : ['lakeside'];
  link.institutions = bankIds.map((id): LinkedInstitution => ({
    id,
    name: banks[id]?.name ?? '',
    failed: failed && id === bankIds.at(-1),
  }));
  for (const institution of link.institutions) if (!institution.failed) connect(member, institution.id);
}
