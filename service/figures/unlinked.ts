import { shiftDays } from '../../contract/days.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { isRevolving } from '../../contract/account.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { roles } from '../records/money-categories.ts';
import type { Account, Holder, KnownBalance, Point } from '../records/money-records.ts';
import { dayOf, involves, mostDays } from '../records/money-transaction.ts';
import { accountId, accountsOf, everyAccount, isDebt, isInReport, isWorking } from './account.ts';
import { beginBalances, isIncluded, keepFollowed, knownBalances, knownOn, setBalance } from './balance-changes.ts';
import { at, balance, knownDays, toldOf } from './balances.ts';
import { broughtTo, changesOf } from './loan-payments.ts';
import { daysToReplace } from './replaced-accounts.ts';
import type { Payer } from './plan.ts';

// What is in accounts that no bank updates. Only balances that are known for sure are stored, such as those that the member
// has typed. All others follow from them and from the transactions, and are worked out anew before each answer. So nothing
// has to change them when a transaction is entered late, corrected or deleted.

/**
 * Whether payments change the balance of an account. A bank reports the balance by itself, and an investment account is
 * worth what lies in it.
 */
function followsPayments({ money, billing }: Holder & Payer, account: Account): boolean {
  const link = account.tradeLineUserData.financialAccountUserData;
  if (!link || isDebt(account) || isWorking({ billing }, link)) return false;
  return link.userManualBalance === true || !money.holdings.some(({ accountId: id }) => id === accountId(account));
}

/**
 * Works out the balances of accounts that no bank updates: each is the last known one, changed by the transactions since
 * then. If more cash is spent by the end of a day than there was, the balance is 0, because something hasn't been entered.
 * Debts are followed by `followLoans`.
 */
export function followPayments(holder: Holder & Payer): void {
  for (const account of accountsOf(holder).filter((account) => followsPayments(holder, account))) {
    const all = new Map(knownBalances(holder, account).map((known) => [known.day, known]));
    let known = [...all.values()].at(-1) as KnownBalance;
    const { bank, synced } = account.tradeLineUserData.financialAccountUserData ?? {};
    // While a bank reports, its balance counts, though it may have changed long ago.
    const from = synced && bank && bank.until > known.day ? bank.until : known.day;
    const changes = Map.groupBy(changesOf(holder, account, { from, to: dayFromNow(0) }), dayOf);
    const least = account.Key === 'bank' ? -Infinity : 0;
    let { cents } = known;
    const days: Point[] = [[known.day, cents]];
    for (const day of [...new Set([...all.keys(), ...changes.keys()])].sort()) {
      const entered = all.get(day);
      if (entered) [known, cents] = [entered, entered.cents];
      const added = changes.get(day)?.filter((change) => !isIncluded(known, change)) ?? [];
      if (added.length) cents = Math.max(least, cents + sum(added, (change) => broughtTo(account, change)));
      days.push([day, cents]);
    }
    follow(holder, account, days);
  }
}

/**
 * Stores the balances that follow from what is known of an account and from its transactions. `days` begins with the first
 * known balance. If nothing else was told, the account already had it before, less what has come from the member's other
 * accounts: that changes the net worth on no day.
 */
export function follow(holder: Holder, account: Account, days: Point[]): void {
  const [[first] = []] = days;
  if (!first) return;
  const told = toldOf(holder, account).filter(([day]) => day < first);
  const points = told.length ? [...told, ...days] : withStart(holder, account, first, days);
  keepFollowed(holder, account, points);
}

/** The balances of an account about which nothing was known before the first of these days. */
function withStart(holder: Holder, account: Account, first: string, days: Point[]): Point[] {
  const payouts = payoutsOf(holder, account);
  // They are part of the first balance, but have changed other accounts on their own days.
  const parts = [...new Set([...payouts, ...movedBefore(holder, account)])];
  const [begun = ''] = payouts.map(dayOf);
  const [start = first] = [first, ...parts.map(dayOf)].sort();
  const had = (day: string): number => {
    const later = parts.filter((transaction) => dayOf(transaction) > day);
    const brought = sum(later, (transaction) => broughtTo(account, transaction));
    // Nothing is owed on a loan before it is paid out.
    if (day < begun) return 0;
    return later.length ? Math.max(0, at(days, day) + (isDebt(account) ? brought : -brought)) : at(days, day);
  };
  const all = new Set([shiftDays(start, -1), ...[...parts.map(dayOf), ...days.map(([day]) => day)].sort()]);
  const [before, ...points] = [...all].map((day): Point => [day, had(day)]);
  return before && before[1] !== points[0]?.[1] ? [before, ...points] : points;
}

/** What had moved between an account and others when its balance became known, if those were known before. */
function movedBefore(holder: Holder, account: Account): TransactionRecord[] {
  if (isInReport(account)) return [];
  const id = accountId(account);
  const known = knownOn(knownBalances(holder, account), '');
  const reports = reportedByOthers(holder, id, known.day);
  const otherOf = ({ accountId: own, accountIdTo, accountIdFrom }: TransactionRecord): string | undefined => {
    const other = accountIdTo ?? accountIdFrom;
    return own === id ? other : other === id ? own : undefined;
  };
  const moved = holder.money.transactions.filter((transaction) => otherOf(transaction) ?? reports.has(transaction));
  return changesOf(holder, account, { from: '', to: known.day }, moved).filter((transaction) => {
    const report = reports.get(transaction);
    const other = report?.accountId ?? otherOf(transaction) ?? '';
    return isIncluded(known, transaction) && hasChanged(holder, other, report ?? transaction);
  });
}

/**
 * The files and banks of both accounts list a transfer, and most don't name the other account. Returns such transfers of an
 * account up to a day, each with what the other account has reported about it.
 */
function reportedByOthers({ money }: Holder, id: string, last: string): Map<TransactionRecord, TransactionRecord> {
  const transfers = money.transactions.filter(
    ({ userCategoryId: category, accountIdTo, accountIdFrom, virtualTransfer }) =>
      category === roles.transfer && !accountIdTo && !accountIdFrom && !virtualTransfer,
  );
  const own = transfers.filter((transfer) => transfer.accountId === id && dayOf(transfer) <= last);
  const placeOf = (income: boolean, amount: number, day: string): string => `${income} ${centsOf(amount)} ${day}`;
  const others = Map.groupBy(own.length ? transfers.filter(({ accountId: other }) => other !== id) : [], (transfer) =>
    placeOf(transfer.income, transfer.amount, dayOf(transfer)),
  );
  const apart = Array.from({ length: mostDays + 1 }, (_, days) => [-days, days]).flat();
  return new Map(
    own.flatMap((transfer) => {
      const { income, amount } = transfer;
      const near = apart.map((days) => others.get(placeOf(!income, amount, shiftDays(dayOf(transfer), days))));
      // Each report is about one transfer.
      const report = near.find((reports) => reports?.length)?.pop();
      return report ? [[transfer, report] as const] : [];
    }),
  );
}

/**
 * To be called before transactions are deleted together with their account. The loans and accounts that received the
 * payments keep their balances, because they have happened all the same. `staysListed` says which transfers those accounts
 * go on listing by themselves.
 */
export function keepBalances(
  holder: Holder,
  gone: TransactionRecord[],
  staysListed: (transfer: TransactionRecord) => boolean = () => false,
): void {
  const deleted = new Set(gone);
  for (const account of everyAccount(holder)) {
    const id = accountId(account);
    if (!holder.money.known[id]) continue;
    const known = knownBalances(holder, account);
    const changes = changesOf(holder, account, { from: '', to: dayFromNow(0) }, gone);
    const payments = changes.filter((change) => change.accountId !== id);
    const reports = [...reportedByOthers(holder, id, knownOn(known, '').day).values()];
    if (!payments.every(staysListed)) setBalance(holder, id, balance(holder, account));
    // Its own transactions go on changing it, also those that are entered or imported later.
    else if (payments.length || reports.some((report) => deleted.has(report))) beginBalances(holder, account, known[0]);
  }
}

/** Whether an account had another balance after a transaction, because it was known or linked by then. */
function hasChanged(holder: Holder, id: string, transaction: TransactionRecord): boolean {
  const account = accountsOf(holder).find((other) => accountId(other) === id);
  if (!account) return false;
  const { bank } = account.tradeLineUserData.financialAccountUserData ?? {};
  const day = dayOf(transaction);
  if (bank && day <= bank.until) return !transaction.userCreated && day >= bank.since;
  const [first = day] = knownDays(holder, account);
  return day > first || !isIncluded(knownOn(knownBalances(holder, account), day), transaction);
}

/**
 * The payments with which a loan that the member has added was paid out, or has replaced an older debt. They are part of
 * the balance that was entered: all of the first month if they are about as much, or else the money that was moved by that
 * day. Interest and fees pay nothing out. Whoever borrows more on a loan owes more, and so does whoever uses a card.
 */
export function payoutsOf(holder: Holder, loan: Account): TransactionRecord[] {
  const { money } = holder;
  const id = accountId(loan);
  const known = money.known[id];
  if (!known || !isDebt(loan) || isInReport(loan)) return [];
  const isOwned = (other?: string): boolean =>
    accountsOf(holder).some((account) => accountId(account) === other && !isDebt(account));
  const isMoved = ({ userCategoryId: category }: TransactionRecord): boolean =>
    [roles.debt, roles.transfer].includes(category);
  // If the account that gets the money has reported it, the payout is its transaction.
  const isPayout = (payment: TransactionRecord): boolean =>
    involves(payment, [id]) &&
    broughtTo(loan, payment) < 0 &&
    (!isRevolving(loan) || (isMoved(payment) && ![payment.accountId, payment.accountIdTo].some(isOwned)));
  const first = money.transactions.findLast(isPayout);
  const begun = knownOn(known, '').day;
  // Nobody takes out a loan that they have had before.
  if (!first || money.history[id]?.some(([day, cents]) => day < begun && cents > 0)) return [];
  const { day, cents } = knownOn(known, dayOf(first));
  const from = dayOf(first) < begun ? dayOf(first) : begun;
  const [today, last] = [dayFromNow(0), shiftDays(begun, daysToReplace)];
  const payouts: TransactionRecord[] = [];
  let left = cents;
  for (const change of changesOf(holder, loan, { from, to: last < today ? last : today })) {
    const brought = broughtTo(loan, change);
    // Once it is repaid, or there is little left but fees, the rest is borrowed in addition.
    if (brought > 0 || left + brought < 0 || left <= cents / 10) break;
    if (!isPayout(change)) continue;
    payouts.push(change);
    left += brought;
  }
  return left <= cents / 10 ? payouts : payouts.filter((payment) => dayOf(payment) <= day && isMoved(payment));
}
