import {
  accountId,
  debtId,
  excludeReason,
  givenName,
  isDebt,
  isForeign,
  isOwed,
  isRevolving,
  limitOf,
  paymentOf,
  reasons,
  reportedPayment,
} from '../../contract/account.ts';
import { daysBetween, monthsBetween, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { normalized } from '../../contract/names.ts';
import { type Period, steps } from '../../contract/periods.ts';
import type { LoanGroup, TradelineRecord } from '../../contract/report.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { type Debt, rateOf as rateFrom } from './payoff.ts';
import { centsOf, showMoney, sum } from '../core/cents.ts';
import { dayFromNow, dayIn, now, showDay } from '../core/clock.ts';
import { overdue, owedDuring } from './credit-account.ts';
import type {
  Account,
  AccountLink,
  Asset,
  Holder,
  KnownBalance,
  KnownBalances,
  Money,
  Point,
  StoredCreditAccount,
} from '../records/money-records.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import { dayOf, involves, isPlanned, mergedInto } from '../records/money-transaction.ts';
import { hasFeature, type Payer } from './plan.ts';

/**
 * Everything that is known about an account. Amounts are whole cents. These functions come from `contract/`, so that
 * the app and the service read an account's record in the same way.
 */
export { accountId, debtId, givenName as nameOf, isDebt, isForeign, isOwed, limitOf, paymentOf, reportedPayment };

/** The open loans in the credit report, and all accounts that are linked or kept manually. */
export const accountsOf = (holder: Holder): Account[] => [
  ...Object.values(holder.report.accounts.other).flat(),
  ...openLoans(holder),
];

export const openLoans = ({ report }: Pick<Holder, 'report'>): Account[] =>
  Object.values(report.accounts.tradelines.opened).flat();

export const closedLoans = ({ report }: Pick<Holder, 'report'>): Account[] =>
  Object.values(report.accounts.tradelines.closed).flat();

/** Also the closed loans: payments, bills and goals of earlier days still name them. */
export const everyAccount = (holder: Holder): Account[] => [...accountsOf(holder), ...closedLoans(holder)];

/** Whether the credit report lists the account. Private loans, for example, aren't in it. */
export const isInReport = ({ tradeLineLogicalId }: Account): boolean => tradeLineLogicalId !== '';

/** Whether the member has said that somebody else pays a debt, for example after a divorce. */
export const isLeftToOthers = (loan: Account): boolean =>
  loan.tradeLineUserData.skipForDebtPayoff === true && excludeReason(loan) === reasons[1];

/** Whether the member is only an authorized user, or has said that somebody else pays. */
export const isPaidByOthers = (loan: Account): boolean => isForeign(loan) || isLeftToOthers(loan);

export function setLimit(account: Account, cents: number): void {
  account.creditLimit = showMoney(cents);
}

export function setPayment({ tradeLineUserData: entered }: Account, cents: number): void {
  entered.monthlyPayment = cents / 100;
}

/** What the lender asks for each month, in cents, also if the member has entered a higher payment; 0 if nobody knows. */
export const askedOf = (account: Account): number => Math.min(paymentOf(account), reportedPayment(account) || Infinity);

/** Typical yearly rates in percent, for loans whose own rate isn't known. */
const usualRates: Partial<Record<string, number>> = {
  home: 6.5,
  heloc: 8.5,
  auto: 7,
  student: 5.5,
  install: 12,
  loc: 12,
};

/** The kind of loan. If the report doesn't name it, this is the kind that the member has chosen, if any. */
export const groupOf = ({ Key, tradeLineUserData: { loanGroup } }: Account): string =>
  Key === 'unknown' ? (loanGroup ?? Key) : Key;

/**
 * Works out the rate from the reported payment and term. Without them, it is the typical rate for this kind of loan.
 */
export function guessRate(account: Account): number {
  const { termMonths } = account;
  const agreed = termMonths > 0 ? rateFrom(limitOf(account), reportedPayment(account), termMonths) : null;
  return agreed ?? usualRates[groupOf(account)] ?? 21.5;
}

/** Months until the agreed end of the loan; 0 or less if it has none or is past it. */
export const monthsLeft = ({ termMonths, dateOpened }: Account): number =>
  termMonths - monthsBetween(dayIn(dateOpened), dayFromNow(0));

/** The yearly rate in percent that the member has entered. Our own credit account costs no interest. */
export const knownRate = (account: Account): number | null | undefined =>
  account.isCreditBuilderReportAccount ? 0 : account.tradeLineUserData.interestRate;

/** The yearly rate in percent: the known one, or else our guess. */
export const rateOf = (account: Account): number => knownRate(account) ?? guessRate(account);

/**
 * The introductory rate that the member has entered, and how many months it lasts after the one of `day`; undefined if
 * there is none or it ends before.
 */
export function introOf(entered: Account['tradeLineUserData'], day = dayFromNow(0)): Debt['intro'] {
  const { promotionalRate, promotionalInterestRate: rate, promotionalPeriodEndDate: end } = entered;
  if (!promotionalRate || typeof rate !== 'number' || !end) return undefined;
  const months = monthsBetween(day, dayIn(end));
  return months > 0 ? { rate, months } : undefined;
}

/** Whether a loan costs interest. What a friend has lent may cost none, but banks finance homes, cars and studies. */
export const hasInterest = (loan: Account): boolean =>
  isInReport(loan) || typeof knownRate(loan) === 'number' || ['home', 'auto', 'student'].includes(loan.Key);

/** The interest of a month on a debt of `owed` cents. Debt collectors take none. */
export function interestOn(account: Account, owed: number, day = dayFromNow(0)): number {
  if (account.Key === 'collections') return 0;
  const rate = introOf(account.tradeLineUserData, shiftMonths(day, -1))?.rate ?? rateOf(account);
  return Math.round((owed * rate) / 1_200);
}

/**
 * How many cents of the payment of a month reduce a debt of `owed` cents. The rest is interest. That of a card in use is
 * part of what it is used for.
 */
export const repaidBy = (account: Account, payment: number, owed: number, day?: string): number =>
  Math.max(0, payment - (account.Key === 'credit-card' ? 0 : interestOn(account, owed, day)));

/**
 * Whether a payment to a loan was past due on a day, by the newest report of that day. It is about the month before, or
 * an earlier one if there was no report since. Debt collectors report no months, only what is past due now.
 */
export function isPastDue({ Key, amountPastDue, payStatusStartDate, payStatusHistory }: Account, day: string): boolean {
  if (Key === 'collections') return amountPastDue > 0;
  return /[1-6]/.test(payStatusHistory.charAt(Math.max(0, 1 - monthsBetween(payStatusStartDate, day))));
}

/** What is past due on a loan that its lender has reported as late, in cents. What was paid since then counts. */
export function pastDue(holder: Holder, loan: Account): number {
  const reported = centsOf(loan.amountPastDue);
  const own = ownAccount(holder, loan);
  if (own) return reported && (overdue(own)?.cents ?? 0);
  return holder.money.pastDue[loan.tradeLineLogicalId] ?? reported;
}

// Links to banks

/** Whether an account is linked, but gets no updates because the member's plan doesn't include them. */
export const isPaused = (member: Payer, link: AccountLink): boolean =>
  link.synced && !hasFeature(member, 'automatic-sync');

/** The last day that an account's files have; '' if there are none. */
export function filedUntil({ money }: Holder, id: string): string {
  const line = money.transactions.find((line) => line.imported && line.accountId === id);
  return line ? dayOf(line) : '';
}

/**
 * The last day that the banks have reported, or the member's files since then, if the plan no longer includes updates. What
 * happened later isn't known.
 */
export function lastSynced(holder: Holder & Payer): string | null {
  const days = accountsOf(holder).flatMap((account) => {
    const link = account.tradeLineUserData.financialAccountUserData;
    if (!link?.bank || !isPaused(holder, link)) return [];
    return [link.bank.until, filedUntil(holder, accountId(account))];
  });
  const last = days.sort().at(-1);
  return last && last < dayFromNow(0) ? last : null;
}

/** Whether the bank keeps an account up to date now. Otherwise, what happens there arrives later. */
export const isWorking = (member: Payer, link: AccountLink): boolean =>
  link.synced &&
  !isPaused(member, link) &&
  !link.connectLinkExpired &&
  link.finicityDetails?.displayStatus !== 'Bank Issue';

/**
 * The last day that the bank of an account has reported, if it doesn't report now: the link is broken, or the plan
 * doesn't include updates.
 */
export function silentSince(member: Payer, { tradeLineUserData }: Account): string | null {
  const link = tradeLineUserData.financialAccountUserData;
  return link?.bank && link.synced && !isWorking(member, link) ? link.bank.until : null;
}

/**
 * The last day on which all purchases and pay are known, if the link to a bank or card is broken. The member may have
 * imported later ones.
 */
export function completeUntil(holder: Holder & Payer): string | undefined {
  const days = accountsOf(holder).flatMap((account) => {
    const link = account.tradeLineUserData.financialAccountUserData;
    const last = silentSince(holder, account);
    if (!link || !last || isPaused(holder, link) || !['bank', 'credit-card'].includes(account.Key)) return [];
    const filed = filedUntil(holder, accountId(account));
    return filed > last ? filed : last;
  });
  return days.sort()[0];
}

// Balances

/**
 * The amount at the end of a day; the points are in the order of their days. Days before the first known amount get
 * that first amount, so that a newly linked account doesn't look like a sudden gain.
 */
export function at(points: readonly Point[], day: string): number {
  let [low, high] = [0, points.length];
  while (low < high) {
    const middle = (low + high) >> 1;
    if ((points[middle]?.[0] ?? '') <= day) low = middle + 1;
    else high = middle;
  }
  return points[Math.max(0, low - 1)]?.[1] ?? 0;
}

/** What was told or entered about an account. If it isn't linked or kept manually, later credit reports continue it. */
export function toldOf({ money }: Holder, account: Account): Point[] {
  const known = money.history[accountId(account)] ?? [];
  if (account.budgetingId) return known;
  const last = known.at(-1)?.[0] ?? '';
  return [...known, ...(money.reported[account.tradeLineLogicalId] ?? []).filter(([day]) => day > last)];
}

/** What is stored of an account or an asset. */
const storedPoints = ({ money }: Holder, id: string): Point[] => money.followed?.[id] ?? money.history[id] ?? [];

/** The balances of an account by day. */
const pointsOf = (holder: Holder, account: Account): Point[] =>
  holder.money.followed?.[accountId(account)] ?? toldOf(holder, account);

/** Our own credit account, open or closed, if that is what the credit report lists here. */
export function ownAccount({ creditBuilder }: Holder, account: Account): StoredCreditAccount | undefined {
  if (!creditBuilder || !account.isCreditBuilderReportAccount) return undefined;
  const opened = dayIn(account.dateOpened);
  return [creditBuilder.account, ...creditBuilder.closed].find((own) => own?.openedOn === opened) ?? undefined;
}

/** The days on which a balance became known, the oldest first. Without any, nothing was known before today. */
export function knownDays(holder: Holder, account: Account): string[] {
  const own = ownAccount(holder, account);
  return own ? [own.openedOn] : pointsOf(holder, account).map(([day]) => day);
}

/** The money in an account, or the amount owed on a loan, at the end of a day. */
export function balance(holder: Holder, account: Account, day = dayFromNow(0)): number {
  if (account.dateClosed && day >= dayIn(account.dateClosed)) return 0;
  const own = ownAccount(holder, account);
  return own ? owedDuring(own, day) : at(pointsOf(holder, account), day);
}

/** The loans that nobody shops with, by id. Whatever comes in there has repaid them. */
export const onlyRepaid = (accounts: Account[]): Set<string> =>
  new Set(accounts.flatMap((account) => (isDebt(account) && !isRevolving(account) ? accountId(account) : [])));

/** Whether nothing is left to pay on a debt. Cards and credit lines only end like that if the member no longer uses them. */
export const isRepaid = (holder: Holder, account: Account, day?: string): boolean =>
  isDebt(account) &&
  (!isRevolving(account) || account.tradeLineUserData.cardInUse === false) &&
  balance(holder, account, day) <= 0;

/** A card's statement closes this many days before its payment is due. */
export const daysToPay = 25;

/** The balance that the lender last reported to the credit bureau. Only a new report changes it. */
export const reportedBalance = ({ money }: Holder, { tradeLineLogicalId: id }: Account, day = dayFromNow(0)): number =>
  at(money.reported[id] ?? [], day);

/**
 * The balance of the statement of a card that is due on this day. If no bank has told us of the day on which it closed,
 * purchases can be missing from our balance, but not from the one that the lender has reported since.
 */
export function statementBalance(holder: Holder, card: Account, due: string): number {
  const closed = shiftDays(due, -daysToPay);
  const { bank } = card.tradeLineUserData.financialAccountUserData ?? {};
  const reports = holder.money.reported[card.tradeLineLogicalId] ?? [];
  const is_reported = reports.some(([day]) => day > closed && day <= due);
  const is_known = bank && bank.until >= closed;
  return is_reported && !is_known ? reportedBalance(holder, card, due) : balance(holder, card, closed);
}

/** The balance with which the account first appeared in the credit report. */
export const firstReported = ({ money }: Holder, { tradeLineLogicalId: id }: Account): number =>
  money.reported[id]?.[0]?.[1] ?? 0;

/** The value of a home, a car or something else that the member owns besides accounts. */
export const valueOf = ({ money }: Holder, { id }: Pick<Asset, 'id'>, day = dayFromNow(0)): number =>
  at(money.history[id] ?? [], day);

/** The days on which the value was entered, the oldest first. */
export const valuedDays = ({ money }: Holder, { id }: Pick<Asset, 'id'>): string[] =>
  (money.history[id] ?? []).map(([day]) => day);

const changed = (points: readonly Point[], cents: number): Point[] => {
  const today = dayFromNow(0);
  return [...points.filter(([day]) => day < today), [today, cents]];
};

/** Stores all balances of an account as what was told about it. Transactions no longer change them. */
function keepPoints({ money }: Holder, id: string, points: Point[]): void {
  money.history[id] = points;
  money.followed &&= without(money.followed, id);
}

/**
 * Every balance or value that a bank reports, or that begins anew for another reason, goes through here, because this keeps
 * the amounts of earlier days. The payments until now are already part of it, so the next credit report doesn't take off
 * this month's once more.
 */
export function setBalance(
  holder: Holder,
  id: string,
  cents: number,
  {
    has_payment = everyAccount(holder).some((account) => accountId(account) === id && wasPaid(holder, account)),
    by_bank = false,
  } = {},
): void {
  const { money } = holder;
  keepPoints(holder, id, changed(storedPoints(holder, id), cents));
  money.known[id] = [{ ...asKnown(money, cents), ...(has_payment && { has_payment }), ...(by_bank && { by_bank }) }];
  // An account that was deleted is back if its bank is linked again.
  money.ended = without(money.ended, id);
}

/**
 * A balance that the member has looked up. Until then, it is still the last known one that counts, with its transactions.
 */
export function enterBalance(holder: Holder, account: Account, cents: number): void {
  const { money } = holder;
  const earlier = knownBalances(holder, account).filter(({ day }) => day < dayFromNow(0));
  const points = changed(pointsOf(holder, account), cents);
  const entered = { ...asKnown(money, cents), has_payment: true };
  money.known[accountId(account)] = [entered, ...earlier];
  // It stays with the account if the match is undone.
  const { matched } = account.tradeLineUserData.financialAccountUserData ?? {};
  if (matched?.typed) matched.typed = [{ ...entered }, ...matched.typed.filter(({ day }) => day < entered.day)];
  money.followed = { ...money.followed, [accountId(account)]: points };
}

/** What is deleted or corrected within these days after it was entered was a mistake. */
export const daysToCorrect = 7;

/** Whether the first known balance or value is only some days old. */
const isRecent = ({ known }: Money, id: string): boolean => (known[id]?.at(-1)?.day ?? '') > dayFromNow(-daysToCorrect);

/**
 * Stores the value of an asset. A home or car isn't worth something else within days, so that corrects the last value,
 * whichever day it counts from.
 */
export function setValue(holder: Holder, id: string, cents: number): void {
  const { history } = holder.money;
  const [last, ...earlier] = (history[id] ?? []).toReversed();
  if (last && isRecent(holder.money, id)) history[id] = [...earlier.toReversed(), [last[0], cents]];
  else setBalance(holder, id, cents);
}

/** Notes what was in an account since the first of these days. The amounts of earlier days stay. */
export function noteBalances(holder: Holder, account: Account, days: readonly Point[]): void {
  const [[first] = []] = days;
  if (!first) return;
  const earlier = pointsOf(holder, account).filter(([day]) => day < first);
  const before = balance(holder, account);
  keepPoints(holder, accountId(account), [...earlier, ...days]);
  dateBalance(holder, account, before);
}

/** Stores the balances that follow from what is known of an account and from its transactions. */
export function keepFollowed(holder: Holder, account: Account, points: readonly Point[]): void {
  const before = balance(holder, account);
  holder.money.followed = { ...holder.money.followed, [accountId(account)]: [...new Map(points)] };
  dateBalance(holder, account, before);
}

/** The balance of an account is from today if it has changed. */
function dateBalance(holder: Holder, account: Account, before: number): void {
  const link = account.tradeLineUserData.financialAccountUserData;
  if (link && balance(holder, account) !== before) link.budgetingBalanceDate = now().getTime();
}

/** Changes the balances of earlier days by money that is entered, corrected or deleted late. Today's isn't changed. */
export function changeBalances(holder: Holder, account: Account, added: readonly Point[]): void {
  const today = dayFromNow(0);
  const from = added.map(([day]) => day).sort()[0] ?? today;
  const until = (day: string): number => sum(added, ([other, cents]) => (other <= day && day < today ? cents : 0));
  const days = steps({ from, to: today });
  noteBalances(
    holder,
    account,
    days.map((day): Point => [day, balance(holder, account, day) + until(day)]),
  );
}

/** The categories that payments of cards have at first. */
const cardPayments = new Set([roles.transfer, roles.debt, firstCategories.get('Credit Card Payments')]);

const mortgage = firstCategories.get('Mortgage');

/** A transaction, or what a rule knows of the next one. */
type Payment = Pick<TransactionRecord, 'qfDisplayMerchantName'> & Partial<TransactionRecord>;

/**
 * The home loan that the member keeps by hand, if they owed no other one at the end of a day. One that was added later
 * doesn't matter, so what was paid before still counts for the same loan. Of a loan in the credit report, the lender says
 * what was paid.
 */
function onlyHomeLoan(holder: Holder, debts: Account[], day = dayFromNow(0)): Account[] {
  const owed = debts.filter((debt) => groupOf(debt) === 'home' && !isRepaid(holder, debt, day));
  const known = owed.length > 1 ? owed.filter((loan) => (knownDays(holder, loan)[0] ?? '') <= day) : owed;
  return known.length === 1 ? known.filter((loan) => !isInReport(loan)) : [];
}

/** What banks write after the name of a lender, as in "HILL AUTO FINANCE PAYMENT" and "HILL AUTO FINANCE PMT WEB". */
const afterLender = / (?:autopay|payments?|payoff|pymts?|pmts?)(?: (?:ccd|ppd|tel|web))?$/i;

/**
 * Says which card or loan a payment is for: the one that it names, or else the one that is called like its merchant. If a
 * lender has several loans with this name, the payment can be for all of them. It lowers the first one in the answer, which
 * isn't repaid yet and costs about as much each month. Payments for the mortgage needn't name the only home loan.
 *
 * Stores have the same name as their own cards, and what is bought there pays no card. Only transfers and payments of debts
 * do, also if the member has moved them to another category later.
 */
export function debtsPaid(holder: Holder): (payment: Payment) => Account[] {
  const debts = everyAccount(holder).filter(isDebt);
  const byId = Map.groupBy(debts, accountId);
  const byName = Map.groupBy(debts, ({ accountName }) => normalized(accountName));
  function calledLike(merchant: string): Account[] {
    const lenders = byName.get(normalized(merchant.replace(afterLender, ''))) ?? [];
    // What was paid to a card is in its own file.
    const loans = lenders.some(({ Key }) => Key === 'credit-card') ? [] : lenders;
    return byName.get(normalized(merchant)) ?? loans;
  }
  /** Most merchants come again and again. */
  const byMerchant = new Map<string, Account[]>();
  return (payment) => {
    const { accountIdTo, income, amount = 0, transactionDatetime, userCategoryId, qfDisplaySubcategoryId } = payment;
    if (accountIdTo) return byId.get(accountIdTo) ?? [];
    const is_mortgage = payment.userSubcategoryId === mortgage;
    const { qfDisplayMerchantName: merchant } = payment;
    const named = byMerchant.get(merchant) ?? calledLike(merchant);
    byMerchant.set(merchant, named);
    if (income || !(named.length || is_mortgage)) return [];
    const pays_cards = !userCategoryId || [userCategoryId, qfDisplaySubcategoryId].some((id) => cardPayments.has(id));
    // The fees and interest of a loan can have its name, too.
    const isOther = (debt: Account): boolean => accountId(debt) !== payment.accountId;
    const paid = named.filter((debt) => isOther(debt) && (pays_cards || debt.Key !== 'credit-card'));
    const before = transactionDatetime && shiftDays(dayOf({ transactionDatetime }), -1);
    if (!paid.length && is_mortgage) return onlyHomeLoan(holder, debts, before).filter(isOther);
    if (paid.length < 2) return paid;
    const far = (debt: Account): number => Math.abs(paymentOf(debt) - centsOf(amount));
    const open = paid.filter((debt) => !isRepaid(holder, debt, before)).sort((a, b) => far(a) - far(b));
    return open.length ? open : paid;
  };
}

/** The transactions that have changed an account from a day on until another one, the oldest first. */
export function changesOf(
  holder: Holder,
  account: Account,
  { from, to }: Period,
  transactions = holder.money.transactions,
): TransactionRecord[] {
  const [ids, debts] = [[accountId(account)], debtsPaid(holder)];
  const older = transactions.findIndex((transaction) => dayOf(transaction) < from);
  const changes = transactions
    .slice(0, older < 0 ? undefined : older)
    .filter((transaction) => dayOf(transaction) <= to)
    .filter((transaction) => involves(transaction, ids) || debts(transaction)[0] === account)
    .filter((transaction) => !transaction.isSplit && !transaction.virtualTransfer && !isPlanned(transaction))
    .reverse();
  return withoutReplaced(changes);
}

/** Payments to a lender are a month apart. So what is nearer than this is the same one. */
const halfMonth = 15;

/** Whether a bank has reported what was entered in another amount, for example a payment that the member has rounded. */
const replaces = (reported: TransactionRecord, entry: TransactionRecord): boolean =>
  !reported.userCreated &&
  reported.accountId === entry.accountId &&
  Math.abs(daysBetween(dayOf(reported), dayOf(entry))) <= halfMonth;

/** Leaves out the payments to a lender that were entered, and that the bank has reported in another amount. */
export const withoutReplaced = (payments: TransactionRecord[]): TransactionRecord[] =>
  payments.filter((payment) => !payment.replaced || !payments.some((other) => replaces(other, payment)));

/** The cents that one of its changes brings into an account, less what it takes out. */
export function broughtTo(
  account: Account,
  { accountId: own, accountIdFrom, income, amount }: TransactionRecord,
): number {
  const id = accountId(account);
  const goes = own === id ? !income : accountIdFrom === id;
  return (goes ? -1 : 1) * centsOf(amount);
}

/**
 * Whether something was paid into an account, or to a lender, in the month of a day, up to that day. We don't know of all
 * payments to a linked loan, but what is owed on it only falls with them.
 */
export function wasPaid(holder: Holder, account: Account, day = dayFromNow(0)): boolean {
  const from = startOfMonth(day);
  const is_linked_loan =
    isDebt(account) && !isRevolving(account) && account.tradeLineUserData.financialAccountUserData?.synced === true;
  if (is_linked_loan && balance(holder, account, day) < balance(holder, account, shiftDays(from, -1))) return true;
  const changes = changesOf(holder, account, { from, to: day });
  return changes.some((change) => broughtTo(account, change) > 0);
}

/** A balance of today, with all that has happened so far. */
export function asKnown({ transactions }: Money, cents: number): KnownBalance {
  const day = dayFromNow(0);
  const today = transactions.filter((transaction) => dayOf(transaction) === day);
  // Those that were merged can be separated again.
  const all = today.flatMap((transaction) => [transaction, ...mergedInto(transaction)]);
  return { cents, day, included: all.map(({ id, parentId }) => parentId ?? id) };
}

/** The balances that were entered, or reported by a bank, the newest first. */
export const knownBalances = (holder: Holder, account: Account): KnownBalances =>
  (holder.money.known[accountId(account)] ??= [asKnown(holder.money, balance(holder, account))]);

/**
 * The same for an account whose bank can't be reached: the balance that it told last still was the right one on the last
 * day that it has reported, and contains what was paid by then.
 */
export function lastKnown(member: Holder & Payer, account: Account): KnownBalances {
  const all = knownBalances(member, account);
  const last = silentSince(member, account);
  return all.map((known) =>
    known.by_bank && last && last >= known.day
      ? { ...known, day: last, has_payment: wasPaid(member, account, last) }
      : known,
  ) as KnownBalances;
}

/** The known balance from which that of a day follows. */
export const knownOn = (all: KnownBalances, day: string): KnownBalance =>
  all.find((known) => known.day <= day) ?? all.at(-1) ?? all[0];

/** From this balance on, transactions change what an account has had. What was worked out for earlier days stays. */
export function beginBalances(holder: Holder, account: Account, known: KnownBalance): void {
  keepPoints(holder, accountId(account), pointsOf(holder, account));
  holder.money.known[accountId(account)] = [known];
}

/** Whether a transaction was already part of a known balance. */
export const isIncluded = ({ day, included, by_bank }: KnownBalance, transaction: TransactionRecord): boolean =>
  dayOf(transaction) < day ||
  included.includes(transaction.parentId ?? transaction.id) ||
  (by_bank === true && !transaction.userCreated && dayOf(transaction) === day);

/**
 * Accounts whose balance the member copies from the bank. Nobody does that for their cash, and the balance of a card in the
 * credit report can come from there.
 */
export const copiedAccounts = (holder: Holder): Account[] =>
  accountsOf(holder).filter((account) => account.Key === 'bank' || (isDebt(account) && !isInReport(account)));

/**
 * The lines of a bank's file are already part of a balance that the member has copied from the bank on the same day. Pay and
 * bills are there in the morning, so for a bank account it doesn't matter when the file is imported. But lenders add a
 * day's purchases and payments at its end, so what only a later file has of that day isn't part of what was owed.
 */
export function includeLines(holder: Holder, lines: TransactionRecord[]): void {
  const today = dayFromNow(0);
  const kinds = new Map(copiedAccounts(holder).map((account) => [accountId(account), account.Key]));
  for (const line of lines) {
    const [kind, day] = [kinds.get(line.accountId), dayOf(line)];
    if (kind && (kind === 'bank' || day === today))
      holder.money.known[line.accountId]?.find((known) => known.day === day)?.included.push(line.id);
  }
}

/** From today on, the loan is one of the closed ones in the credit report. */
export function closeLoan({ report }: Pick<Holder, 'report'>, loan: Account): void {
  const { opened, closed } = report.accounts.tradelines;
  const group = loan.Key as LoanGroup;
  const day = showDay(dayFromNow(0));
  Object.assign(loan, { dateClosed: day, dateClosedFull: day, openClosedSymbol: 'C' });
  opened[group] = opened[group]?.filter((other) => other !== loan);
  closed[group] = [...(closed[group] ?? []), loan];
}

/** Undoes `closeLoan`. The reports without a balance were wrong. */
export function reopenLoan({ report, money }: Pick<Holder, 'report' | 'money'>, loan: Account): void {
  const { opened, closed } = report.accounts.tradelines;
  const group = loan.Key as LoanGroup;
  Object.assign(loan, { dateClosed: '', dateClosedFull: '', openClosedSymbol: 'O' });
  closed[group] = closed[group]?.filter((other) => other !== loan);
  opened[group] = [...(opened[group] ?? []), loan];
  const { tradeLineLogicalId: id } = loan;
  money.reported[id] = (money.reported[id] ?? []).filter(([, cents]) => cents > 0);
}

/** Records the balance that a lender reports to the credit bureau today. */
export function reportBalance({ money }: Holder, { tradeLineLogicalId: id }: Account, cents: number): void {
  money.reported[id] = changed(money.reported[id] ?? [], cents);
}

/**
 * Gives `to` the earlier balances of `from`. This is needed when an account is matched to a loan in the report, and
 * when the account is deleted and only the loan remains. Returns the day on which the balances of `to` itself begin.
 */
export function joinBalances(holder: Holder, from: Account, to: Account): string {
  const known = storedPoints(holder, accountId(to));
  const first = known[0]?.[0] ?? dayFromNow(1);
  keepPoints(holder, accountId(to), [...pointsOf(holder, from).filter(([day]) => day < first), ...known]);
  return first;
}

/** Undoes `joinBalances`: what `to` had before this day belongs to `from` again. */
export function separateBalances(holder: Holder, to: Account, from: Account, day: string): void {
  const { earlier = [], later = [] } = Object.groupBy(storedPoints(holder, accountId(to)), ([other]) =>
    other < day ? 'earlier' : 'later',
  );
  keepPoints(holder, accountId(from), earlier);
  keepPoints(holder, accountId(to), later);
}

const without = <T>(byId: Record<string, T>, gone: string): Record<string, T> =>
  Object.fromEntries(Object.entries(byId).filter(([id]) => id !== gone));

/** Removes all balances of an account, because another one has taken them over or they were a mistake. */
export function forgetBalances({ money }: Holder, id: string): void {
  money.history = without(money.history, id);
  money.followed &&= without(money.followed, id);
  money.known = without(money.known, id);
  money.paidInto &&= without(money.paidInto, id);
}

/** Whether an account or asset was only added some days ago. If it is deleted, it was a mistake, and leaves no trace. */
export function isJustAdded({ money }: Holder, id: string): boolean {
  const told = money.history[id] ?? [];
  // What replaces something else counts from an earlier day on.
  const is_new = told.length === 2 && told[0]?.[1] === 0 && isRecent(money, id);
  return is_new || !told.some(([day]) => day <= dayFromNow(-daysToCorrect));
}

/**
 * Whether a debt is also in the credit report, and the member hasn't matched the two: one of the same kind has owed about as
 * much on the first day and owes as much now.
 */
export function isThereTwice(holder: Holder, debt: Account): boolean {
  const days = [knownDays(holder, debt)[0] ?? '', dayFromNow(0)];
  const isAlike = (loan: Account, day: string): boolean => {
    const [owed, other] = [balance(holder, debt, day), balance(holder, loan, day)];
    return owed > 0 && Math.abs(owed - other) <= owed / 10;
  };
  return (
    isDebt(debt) &&
    !isInReport(debt) &&
    openLoans(holder).some((loan) => loan.Key === debt.Key && days.every((day) => isAlike(loan, day)))
  );
}

/**
 * Ends the balances of an account or asset that is deleted: from today on it is worth nothing, and earlier days keep
 * what they had.
 */
export function endBalances(holder: Holder, id: string, as: 'assets' | 'debts'): void {
  const { money } = holder;
  const [points, was_mistake] = [storedPoints(holder, id), isJustAdded(holder, id)];
  forgetBalances(holder, id);
  if (was_mistake) return;
  money.history[id] = changed(points, 0);
  money.ended[id] = as;
  money.endedWith = { ...money.endedWith, [id]: at(points, dayFromNow(0)) };
}

/** What is added within this many days before or after something else was deleted or emptied can replace it. */
export const daysToReplace = 30;

/**
 * Members delete an account because they have entered it again, or have moved its money to another bank. What they get for
 * a car can go to a new account, too. So an account that begins with about as much as something that was deleted lately
 * also has its earlier balances. Otherwise the money would be there twice before. Whoever keeps the old account, because
 * of its transactions, enters that nothing is left in it. Then the new one only counts from that day on.
 */
export function replaceDeleted(holder: Holder): void {
  const { money } = holder;
  const first = dayFromNow(-daysToReplace);
  const isAlike = (before: number, cents: number): boolean => Math.abs(before - cents) <= Math.abs(cents) / 10;
  /** An account that was added with what was `left` in another one on its last day, or with what has become of that. */
  const nextFor = (left: number, points: Point[], last: string, is_debt: boolean): Account | undefined =>
    accountsOf(holder).find((account) => {
      const [[added, cents] = ['', 0]] = storedPoints(holder, accountId(account));
      const is_new = added > first && added > (points[0]?.[0] ?? '') && cents > 0 && !isInReport(account);
      if (!is_new || isDebt(account) !== is_debt) return false;
      if (isAlike(left, cents)) return true;
      // A bank also tells what has happened before it was linked, such as the pay of that day.
      const day = last < added ? last : shiftDays(added, -1);
      const changes = changesOf(holder, account, { from: shiftDays(day, 1), to: added });
      const reported = changes.filter(({ userCreated }) => !userCreated);
      const brought = sum(reported, (change) => broughtTo(account, change));
      return brought !== 0 && isAlike(day === last ? left : at(points, day), cents + (is_debt ? brought : -brought));
    });
  for (const [gone, as] of Object.entries(money.ended)) {
    const points = money.history[gone] ?? [];
    // Some are emptied first, and deleted days later.
    const [[, last] = ['', 0], [until] = ['']] = points.slice(points.findLastIndex(([, cents]) => cents !== 0));
    if (until <= first) continue;
    const left = money.endedWith?.[gone] || last;
    const next = nextFor(left, points, until, as === 'debts');
    const [begun, ...later] = next ? storedPoints(holder, accountId(next)) : [];
    if (!next || !begun) continue;
    const earlier = points.filter(([day]) => day < until && day < begun[0]);
    const between: Point[] = until < begun[0] ? [[until, left]] : [];
    keepPoints(holder, accountId(next), [...earlier, ...between, begun, ...later]);
    money.history = without(money.history, gone);
    money.ended = without(money.ended, gone);
    money.endedWith &&= without(money.endedWith, gone);
  }
  for (const account of accountsOf(holder).filter((account) => !isInReport(account))) {
    const [emptied] = money.known[accountId(account)] ?? [];
    if (!emptied || emptied.cents !== 0 || emptied.day <= first) continue;
    const left = balance(holder, account, shiftDays(emptied.day, -1));
    const next = nextFor(left, pointsOf(holder, account), emptied.day, isDebt(account));
    if (!next) continue;
    const [added = ''] = knownDays(holder, next);
    // From the day on which it was added, its balances are worked out anew before each answer.
    const day = emptied.day < added ? emptied.day : added;
    const later = storedPoints(holder, accountId(next)).filter(([other], place) => place > 0 && other > day);
    keepPoints(holder, accountId(next), [[shiftDays(day, -1), 0], [day, balance(holder, next, day)], ...later]);
  }
}

/**
 * Lets an asset count only from a day on, because until then the member had the one that it replaces. So does a
 * loan that was taken out for it, unless that was added more than a week before.
 */
export function beginValues(holder: Holder, { id, loans }: Asset, day: string): void {
  const new_loans = loans.filter((loan) => {
    const [[added, cents] = ['', 0]] = holder.money.history[loan] ?? [];
    return cents > 0 && added > shiftDays(day, -daysToCorrect);
  });
  for (const begun of [id, ...new_loans]) {
    const [first, ...later] = storedPoints(holder, begun);
    if (!first) continue;
    const from = first[0] < day ? first[0] : day;
    keepPoints(holder, begun, [[shiftDays(from, -1), 0], [from, first[1]], ...later.filter(([other]) => other > from)]);
  }
}

/**
 * The day that the balance is from: when the bank or the member last updated it, or else the day of the credit report.
 */
export function balanceDay({ report }: Holder, { tradeLineUserData }: Account): string {
  const balanceDate = tradeLineUserData.financialAccountUserData?.budgetingBalanceDate;
  return balanceDate ? dayIn(balanceDate) : report.userData.reportDate;
}

/**
 * The highest balance so far. Loans with fixed installments start with it; cards and credit lines can rise at any time.
 */
function highestBalance({ money }: Holder, account: Account): number {
  const reported = (money.reported[account.tradeLineLogicalId] ?? []).map(([, cents]) => cents);
  return Math.max(0, isRevolving(account) ? 0 : limitOf(account), ...reported);
}

const paysCreditAccount = ({ creditBuilder }: Holder, { budgetingId }: AccountLink): boolean => {
  const own = creditBuilder?.account;
  return own?.payer === budgetingId && (!own.closedOn || owedDuring(own, dayFromNow(0)) > 0);
};

/** The account's record as it is sent to the app. */
export function recordOf(holder: Holder & Payer, account: Account): TradelineRecord {
  const { financialAccountUserData: linked, ...entered } = account.tradeLineUserData;
  const paused = linked?.bank && isPaused(holder, linked) && { pausedSince: linked.bank.until };
  const pays = linked && paysCreditAccount(holder, linked) && { paysCreditAccount: true };
  const link = linked && { ...linked, ...paused, ...pays };
  delete link?.bank;
  delete link?.matched;
  const now = balance(holder, account);
  const reported = account.tradeLineLogicalId ? reportedBalance(holder, account) : now;
  const highest = highestBalance(holder, account);
  return {
    ...account,
    currentBalance: reported / 100,
    balance: showMoney(reported),
    ...(highest > 0 && { highestBalance: highest / 100 }),
    ...(now !== reported && { balanceNow: now / 100 }),
    tradeLineUserData: {
      ...entered,
      ...(link && { financialAccountUserData: { ...link, budgetingBalance: now / 100 } }),
    },
  };
}
