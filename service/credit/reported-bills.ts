import type {
  BillAccount,
  BillCandidate,
  BillKind,
  CheckingAccount,
  ReportingGroups,
} from '../../contract/credit-builder.ts';
import type { TradelineRecord } from '../../contract/report.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { daysBetween, monthsBetween, shiftDays, shiftMonths, startOfMonth } from '../../contract/days.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { centsOf } from '../core/cents.ts';
import { recordOf } from '../figures/account-record.ts';
import { accountsOf, isWorking, nameOf, openLoans } from '../figures/account.ts';
import { reportedBalance } from '../figures/balances.ts';
import { dayOf } from '../figures/spending.ts';
import { withoutParts } from '../money/payments.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import type { Member } from '../state.ts';
import type { StoredBill } from '../seed/credit-builder.ts';
import { statusOf } from '../seed/report.ts';

/** The checking accounts that are linked to a bank, including those whose sync has stopped. */
export const checkingAccounts = (member: Member): CheckingAccount[] =>
  accountsOf(member).flatMap((account) => {
    const record = recordOf(member, account);
    const link = record.tradeLineUserData.financialAccountUserData;
    if (link?.qfAccountType !== 'Checking' || link.source !== 'Finicity') return [];
    return {
      display_name: nameOf(account),
      avatar: record.displayIcon ?? '',
      id: link.budgetingId,
      tradeLineLogicalId: record.tradeLineLogicalId,
      tradeLineUserData: {
        qfLoanType: link.qfLoanType,
        qfAccountType: link.qfAccountType,
        financialAccountUserData: link,
      },
      syncStopped: !link.synced || link.connectLinkExpired,
    };
  });

/** Whether the member has a mortgage. If so, they can't have rent payments reported. */
export const hasMortgage = (member: Member): boolean =>
  openLoans(member).some((loan) => loan.Key === 'home' && reportedBalance(member, loan) > 0);

/** Payments in these categories are recognized as bills. The member has to add other bills themselves. */
const kinds = new Map<number | undefined, BillKind>([
  [firstCategories.get('Electricity'), 'POWER'],
  [firstCategories.get('Water'), 'WATER'],
  [firstCategories.get('Internet & Phone'), 'TELCO'],
]);

const ours = new Set(firstCategories.values());

/**
 * Our category for a payment. If the member has one of their own for it, such as "Utilities", that is the one we have found
 * ourselves, if any.
 */
const categoryOf = ({
  userSubcategoryId: chosen,
  qfDisplaySubcategoryId: found,
}: TransactionRecord): number | undefined =>
  [chosen, found].find((category) => ours.has(category) && category !== roles.uncategorized);

const leastRent = 30_000;
/** Landlords also get smaller payments, such as a fee or the rent for the first days. */
const isRentLike = (payments: TransactionRecord[]): boolean =>
  2 * payments.filter(({ amount }) => centsOf(amount) >= leastRent).length >= payments.length;

/** Tells a gas bill from gas for the car, which is bought more than once a month. */
const isMonthly = (payments: TransactionRecord[]): boolean =>
  2 * new Set(payments.map((payment) => startOfMonth(dayOf(payment)))).size > payments.length;

export const idOf = (merchant: string): string => merchant.toLowerCase().replace(/[^a-z0-9]+/g, '-');

/**
 * Merchants that were paid more than once from a checking account, with those payments, the newest first. They go by our
 * names, because members can rename them. `asked` leaves out all others, which is much faster.
 */
function paidMerchants(member: Member, asked?: string[]): Map<string, TransactionRecord[]> {
  const accounts = new Set(checkingAccounts(member).map(({ id }) => id));
  const paid = member.money.transactions.filter(
    ({
      accountId,
      income,
      virtualTransfer,
      isSplit,
      userCategoryId,
      accountIdTo,
      userCreated,
      amount,
      qfDisplayMerchantName: name,
    }) =>
      (!asked || asked.includes(name)) &&
      // We only report payments that the bank knows of.
      accounts.has(accountId) &&
      !(income || virtualTransfer || isSplit || accountIdTo || userCreated) &&
      // Lenders report their own payments.
      userCategoryId !== roles.debt &&
      // Rent that is paid to a person, for example with Zelle, is a transfer for the bank.
      (userCategoryId !== roles.transfer || centsOf(amount) >= leastRent),
  );
  const byMerchant = Map.groupBy(withoutParts(paid), ({ qfDisplayMerchantName }) => qfDisplayMerchantName);
  return new Map([...byMerchant].filter(([, payments]) => payments.length > 1));
}

export const paymentsTo = (member: Member, merchant: string): TransactionRecord[] =>
  paidMerchants(member, [merchant]).get(merchant) ?? [];

/** Those of a bill's payments that we have reported. */
export const reportedOf = ({ periods }: StoredBill, payments: TransactionRecord[]): TransactionRecord[] =>
  payments.filter((payment) =>
    periods.some(({ since, until = '9' }) => dayOf(payment) >= since && dayOf(payment) <= until),
  );

/** The days of all payments that we have reported for a bill, the newest first. The credit bureau keeps what it has. */
const daysReported = (bill: StoredBill, payments: TransactionRecord[]): string[] =>
  [...new Set([...reportedOf(bill, payments).map(dayOf), ...(bill.reported ?? [])])].sort().reverse();

/** To be called before an account is no longer linked, or loses its transactions: what it has paid stays reported. */
export function keepReported(member: Member, account: string): void {
  for (const bill of member.creditBuilder.bills) {
    const lost = paymentsTo(member, bill.merchant).filter(({ accountId }) => accountId === account);
    bill.reported = daysReported(bill, lost);
  }
}

function record(member: Member, bill: StoredBill): BillAccount {
  const { id, merchant, kind, periods, status, tip } = bill;
  const since = periods.at(-1)?.since;
  const payments = paymentsTo(member, merchant);
  const [newest] = payments;
  const reported = daysReported(bill, payments);
  const [last, first] = [reported[0], reported.at(-1)];
  return {
    id,
    qfDisplayMerchantNames: [merchant],
    accountType: kind,
    financialAccountId: newest?.accountId ?? '',
    ...(newest && { lastPaymentAmount: newest.amount, lastPaymentDate: showDay(dayOf(newest)) }),
    ...(since && { totalOnTimePayments: reported.length }),
    ...(first && last && { firstReportedPaymentTs: Date.parse(first), lastReportedTs: Date.parse(last) }),
    ...(status && { status }),
    ...(tip && { status_tip: tip }),
  };
}

const isActive = ({ state }: StoredBill): boolean => state !== 'previous';
/** Whether a bill can't be added again. Bills on hold can, together with what was missing. */
export const isSettled = ({ state }: StoredBill): boolean => state === 'enabled' || state === 'pending';

/**
 * The bills that the member could have reported: those that we have recognized, and those that we reported before. They
 * are still being paid.
 */
export function eligibleBills(member: Member): StoredBill[] {
  const bills = new Map(member.creditBuilder.bills.map((bill) => [bill.merchant, bill]));
  const stopped = stoppedAccounts(member);
  return [...paidMerchants(member)].flatMap(([merchant, payments]) => {
    const before = bills.get(merchant);
    const [newest] = payments;
    const kind = before?.kind ?? (newest && kinds.get(categoryOf(newest)));
    if (!kind || (before && isActive(before)) || (kind === 'RENT' && hasMortgage(member))) return [];
    if (isOver({ kind }, payments, stopped)) return [];
    const { periods = [], reported } = before ?? {};
    return { id: idOf(merchant), merchant, kind, state: 'enabled' as const, periods, reported };
  });
}

export function findBill(member: Member, id: string): { stored: StoredBill; bill: BillAccount } | undefined {
  const stored = [...member.creditBuilder.bills, ...eligibleBills(member)].find((bill) => bill.id === id);
  return stored && { stored, bill: record(member, stored) };
}

/** The checking accounts whose payments we can't report now. */
const stoppedAccounts = (member: Member): Set<string> =>
  new Set(
    checkingAccounts(member).flatMap(({ id, tradeLineUserData: { financialAccountUserData: link } }) =>
      isWorking(member, link) ? [] : id,
    ),
  );

/**
 * Whether a bill is no longer paid from a linked account, for example because the member has moved. `payments` are those
 * to its merchant, the newest first.
 */
function isOver({ kind }: Pick<StoredBill, 'kind'>, [newest]: TransactionRecord[], stopped: Set<string>): boolean {
  if (!newest) return true;
  // Rent is paid monthly. Other bills can come quarterly.
  const longest = kind === 'RENT' ? 45 : 100;
  return !stopped.has(newest.accountId) && daysBetween(dayOf(newest), dayFromNow(0)) > longest;
}

/** Whether a bill is being reported, or will be once its account is synced again. */
export const isCurrent = (member: Member, bill: StoredBill): boolean =>
  bill.state === 'enabled' && !isOver(bill, paymentsTo(member, bill.merchant), stoppedAccounts(member));

/**
 * The days of the payments that we have reported for each bill before a day, the oldest first. If the day is still to
 * come, they go on monthly.
 */
export function reportedBills(member: Member, day: string): { bill: StoredBill; days: string[] }[] {
  const merchants = paidMerchants(
    member,
    member.creditBuilder.bills.map(({ merchant }) => merchant),
  );
  const stopped = stoppedAccounts(member);
  const today = dayFromNow(0);
  return member.creditBuilder.bills.map((bill) => {
    const payments = merchants.get(bill.merchant) ?? [];
    const days = daysReported(bill, payments).reverse();
    const [newest] = payments;
    const goes_on = bill.state === 'enabled' && !isOver(bill, payments, stopped);
    if (newest && goes_on && !stopped.has(newest.accountId))
      for (let months = 1, next = ''; next < day; months += 1) {
        next = shiftMonths(dayOf(newest), months);
        if (next >= today) days.push(next);
      }
    return { bill, days: days.filter((paid) => paid < day) };
  });
}

/** To be called with each credit report: it keeps its payments, whatever the member says about them later. */
export function noteReported(member: Member): void {
  for (const { bill, days } of reportedBills(member, dayFromNow(0))) bill.reported = days;
}

export function reportingGroups(member: Member): ReportingGroups {
  const stopped = stoppedAccounts(member);
  const { bills } = member.creditBuilder;
  const records = (some: StoredBill[]): BillAccount[] => some.map((bill) => record(member, bill));
  const inState = (state: StoredBill['state']): BillAccount[] => records(bills.filter((bill) => bill.state === state));
  const current = bills.filter((bill) => isCurrent(member, bill));
  const over = bills.filter((bill) => bill.state === 'enabled' && !current.includes(bill));
  const enabled = records(current);
  const isPaused = ({ financialAccountId }: BillAccount): boolean => stopped.has(financialAccountId);
  return {
    eligible_accounts: eligibleBills(member).map((bill) => record(member, bill)),
    enabledAccounts: enabled.filter((bill) => !isPaused(bill)),
    pausedAccounts: enabled.filter(isPaused),
    pending_review_accounts: inState('pending'),
    on_hold_accounts: inState('on_hold'),
    previouslyReportedAccounts: [...records(over), ...inState('previous')],
  };
}

const inReport: Record<BillKind, string> = {
  RENT: 'Rent',
  TELCO: 'Phone Bill',
  WATER: 'Water Bill',
  POWER: 'Electric Bill',
  GAS: 'Gas Bill',
};

/** The bills that the credit bureau knows from us, as entries of the member's report. Only payments are reported. */
export const billsInReport = (member: Member): TradelineRecord[] =>
  reportedBills(member, member.report.userData.reportDate).flatMap(({ bill: { id, merchant, kind }, days }) => {
    const [first, last] = [days[0], days.at(-1)];
    if (!first || !last) return [];
    const paid = new Set(days.map(startOfMonth));
    const months = Array.from({ length: 1 + monthsBetween(first, last) }, (_, ago) =>
      shiftMonths(startOfMonth(last), -ago),
    );
    const tradeLineLogicalId = `bill-${id}`;
    return {
      tradeLineLogicalId,
      Key: 'unknown',
      subscriberCode: '',
      accountName: merchant,
      accountNumber: '',
      qfLoanType: inReport[kind],
      qfAccountType: inReport[kind],
      isCreditBuilderReportAccount: true,
      creditBuilderMerchantName: merchant,
      creditorSubInfo: [],
      balance: null,
      currentBalance: 0,
      amountPastDue: 0,
      creditLimit: '',
      monthlyPayment: '',
      termMonths: 0,
      dateOpened: showDay(first),
      dateClosed: '',
      dateClosedFull: '',
      openClosedSymbol: 'O',
      consolidatedAccountRemarks: [],
      payStatusStartDate: startOfMonth(last),
      ...statusOf(months.map((month) => (paid.has(month) ? 'C' : 'U')).join('')),
      tradeLineUserData: { tradeLineLogicalId },
    };
  });

const names: [BillKind, string][] = [
  ['RENT', 'rent'],
  ['TELCO', 'phone'],
  ['WATER', 'water'],
  ['POWER', 'electric'],
  ['GAS', 'gas'],
];

export function otherBills(member: Member): string[] {
  // An eligible rent was reported before. Members who have moved add their new one.
  const eligible = eligibleBills(member).filter(({ kind }) => kind !== 'RENT');
  const added = member.creditBuilder.bills.filter((bill) => bill.state === 'pending' || isCurrent(member, bill));
  const known = [...added, ...eligible].map(({ kind }) => kind);
  return names.flatMap(([kind, name]) =>
    known.includes(kind) || (kind === 'RENT' && hasMortgage(member)) ? [] : name,
  );
}

export function candidates(member: Member): BillCandidate[] {
  const active = new Set(member.creditBuilder.bills.filter(isSettled).map(({ id }) => id));
  return [...paidMerchants(member)]
    .filter(([merchant]) => !active.has(idOf(merchant)))
    .map(([merchant, payments]) => ({
      id: idOf(merchant),
      description: merchant.replace(/&/g, '&amp;').replace(/</g, '&lt;'),
      transactions_ui: payments
        .slice(0, 6)
        .map((transaction) => ({ date: showDay(dayOf(transaction)), amount: transaction.amount })),
      eligibleForRent: isRentLike(payments),
    }));
}

export const merchantOf = (member: Member, id: string): string | undefined =>
  [...paidMerchants(member).keys()].find((merchant) => idOf(merchant) === id);

// The review of bills that members add

const reviewTakes = 2;

/** Why a bill can't be reported; null if it can. */
function objection(member: Member, { merchant, kind }: StoredBill): Pick<StoredBill, 'status' | 'tip'> | null {
  const payments = paymentsTo(member, merchant);
  const [newest] = payments;
  if (!newest) return { status: 'We can’t find its payments anymore.', tip: 'Sync the checking account that pays it.' };
  const [known, category] = [kinds.get(newest.userSubcategoryId), categoryOf(newest)];
  // Within the home, a category of their own can be for any bill.
  const is_for_home =
    newest.userCategoryId === roles.home || !category || category === roles.home || kinds.has(category);
  const is_gas_bill = kind === 'GAS' && category === firstCategories.get('Gas') && isMonthly(payments);
  const fits = known ? known === kind : is_for_home || is_gas_bill;
  if (fits || (kind === 'RENT' && isRentLike(payments))) return null;
  if (kind === 'RENT')
    return {
      status: 'The document doesn’t match these payments.',
      tip: 'If they are your rent, move them to the category for your home, and add the bill again.',
    };
  return {
    status: `This doesn’t look like the company that sends your ${names.find(([billKind]) => billKind === kind)?.[1]} bill.`,
    tip: 'Add the bill again and choose the company that you pay it to. If this is the one, correct the category of its payments first.',
  };
}

/**
 * Two days after the member has added a bill, it is reported or on hold. It doesn't matter how often this is called.
 */
export function reviewBills(member: Member, today = dayFromNow(0)): void {
  const { creditBuilder } = member;
  creditBuilder.bills = creditBuilder.bills.map((bill) => {
    const decided = shiftDays(bill.asked ?? today, reviewTakes);
    if (bill.state !== 'pending' || decided > today) return bill;
    const reason = objection(member, bill);
    if (reason) return { ...bill, ...reason, state: 'on_hold' };
    return { ...bill, state: 'enabled', periods: [{ since: decided }, ...bill.periods] };
  });
}
