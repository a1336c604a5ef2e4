import {
  accountId,
  debtId,
  excludeReason,
  givenName,
  isDebt,
  isForeign,
  isOwed,
  limitOf,
  paymentOf,
  reasons,
  reportedPayment,
} from '../../contract/account.ts';
import { monthsBetween, shiftMonths } from '../../contract/days.ts';
import type { LoanGroup } from '../../contract/report.ts';
import { centsOf, showMoney } from '../core/cents.ts';
import { dayFromNow, dayIn, showDay } from '../core/clock.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import type { Account, AccountLink, Holder, StoredCreditAccount } from '../records/money-records.ts';
import { dayOf } from '../records/money-transaction.ts';
import { overdue } from './credit-account.ts';
import { type Debt, paymentFor, rateFrom } from './payoff.ts';
import { hasFeature, type Payer } from './plan.ts';

/**
 * What is known about an account, except for its balances. Amounts are whole cents. These functions come from `contract/`,
 * so that the app and the service read an account's record in the same way.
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

/** Whether the lender asks for nothing for a while, as for many student loans. */
export const isDeferred = ({ consolidatedAccountRemarks: remarks }: Account): boolean =>
  remarks.some((remark) => /deferred/i.test(remark));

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
 * How many cents of a payment to a home loan are for taxes and insurance, which most lenders collect together with it. What the
 * loan itself costs follows from its amount, its term and its rate. The member may have rounded the rate.
 */
export function taxesIn(loan: Account, payment: number): number {
  const [rate, months] = [knownRate(loan), loan.termMonths];
  if (groupOf(loan) !== 'home' || typeof rate !== 'number' || months <= 0) return 0;
  const own = paymentFor(limitOf(loan), rate, months);
  const rest = reportedPayment(loan) - own;
  return rest > own / 20 ? Math.max(0, Math.min(rest, payment - own)) : 0;
}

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
 * How many cents of the payment of a month reduce a debt of `owed` cents. The rest is interest or, for a home, also taxes. The
 * interest of a card in use is part of what it is used for.
 */
export const repaidBy = (account: Account, payment: number, owed: number, day?: string): number =>
  account.Key === 'credit-card'
    ? payment
    : Math.max(0, payment - taxesIn(account, payment) - interestOn(account, owed, day));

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
 * happened later isn't known. Accounts that only have transfers and interest don't count, nor do loans: hardly anything is
 * missing from them.
 */
export function lastSynced(holder: Holder & Payer): string | null {
  const interest = firstCategories.get('Interest');
  const used = new Set(
    holder.money.transactions.flatMap(({ accountId, userCategoryId, userSubcategoryId }) =>
      userCategoryId === roles.transfer || userSubcategoryId === interest ? [] : accountId,
    ),
  );
  const days = accountsOf(holder).flatMap((account) => {
    const link = account.tradeLineUserData.financialAccountUserData;
    if (!link?.bank || !isPaused(holder, link) || !used.has(accountId(account))) return [];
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

/** Our own credit account, open or closed, if that is what the credit report lists here. */
export function ownAccount({ creditBuilder }: Holder, account: Account): StoredCreditAccount | undefined {
  if (!creditBuilder || !account.isCreditBuilderReportAccount) return undefined;
  const opened = dayIn(account.dateOpened);
  return [creditBuilder.account, ...creditBuilder.closed].find((own) => own?.openedOn === opened) ?? undefined;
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
