import { accountId, isDebt, isRevolving } from '../../contract/account.ts';
import { daysBetween, shiftDays, startOfMonth } from '../../contract/days.ts';
import { normalized } from '../../contract/names.ts';
import type { Period } from '../../contract/periods.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { firstCategories, roles } from '../records/money-categories.ts';
import type { Account, Holder } from '../records/money-records.ts';
import { dayOf, involves, isPlanned } from '../records/money-transaction.ts';
import { askedOf, everyAccount, groupOf, isInReport } from './account.ts';
import { balance, isRepaid, knownDays } from './balances.ts';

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

/** How far the monthly payment of a debt is from an amount, in cents. */
const farFrom =
  ({ amount = 0 }: Pick<Payment, 'amount'>) =>
  (debt: Account): number =>
    Math.abs(askedOf(debt) - centsOf(amount));

/**
 * Of the loans from one lender, those that cost about as much each month as was paid; empty if none does. Cards are paid in any
 * amount, and student loans mostly all at once.
 */
function costing(payment: Pick<Payment, 'amount'>, loans: Account[]): Account[] {
  const far = farFrom(payment);
  const [nearest] = loans.toSorted((a, b) => far(a) - far(b));
  if (!nearest || isRevolving(nearest) || groupOf(nearest) === 'student') return [];
  return far(nearest) > askedOf(nearest) / 10 ? [] : loans.filter((loan) => far(loan) === far(nearest));
}

/**
 * Says which card or loan a payment is for: the one that it names, or else the one that is called like its merchant. If a
 * lender has several loans with this name, the payment is for the one that costs about as much each month. If none does, it
 * can be for any of them, and lowers the first one in the answer. Payments for the mortgage needn't name the only home loan.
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
    /** Many thousand payments are looked at, but only few need this day. */
    const before = () => transactionDatetime && shiftDays(dayOf({ transactionDatetime }), -1);
    const wasOwed = (debt: Account): boolean => !isRepaid(holder, debt, before());
    if (accountIdTo) {
      const named = byId.get(accountIdTo) ?? [];
      const alike = named.flatMap(({ accountName }) => byName.get(normalized(accountName)) ?? []);
      if (alike.length < 2) return named;
      const all = [...new Set([...named, ...alike.filter(wasOwed)])];
      // Members can only choose one of them, also for what they pay for all. Much more than that is meant for the chosen one.
      const is_for_all = arePaidTogether(all, payment) && centsOf(amount) <= 1.5 * sum(all, askedOf);
      return is_for_all ? all : named;
    }
    const is_mortgage = payment.userSubcategoryId === mortgage;
    const { qfDisplayMerchantName: merchant } = payment;
    const named = byMerchant.get(merchant) ?? calledLike(merchant);
    byMerchant.set(merchant, named);
    if (income || !(named.length || is_mortgage)) return [];
    const pays_cards = !userCategoryId || [userCategoryId, qfDisplaySubcategoryId].some((id) => cardPayments.has(id));
    // The fees and interest of a loan can have its name, too.
    const isOther = (debt: Account): boolean => accountId(debt) !== payment.accountId;
    const paid = named.filter((debt) => isOther(debt) && (pays_cards || debt.Key !== 'credit-card'));
    if (!paid.length && is_mortgage) return onlyHomeLoan(holder, debts, before()).filter(isOther);
    if (paid.length < 2) return paid;
    const [open, far] = [paid.filter(wasOwed), farFrom(payment)];
    const exact = costing(payment, open);
    if (exact.length) return exact;
    return open.length ? open.sort((a, b) => far(a) - far(b)) : paid;
  };
}

/**
 * The account that a payment is for if the merchant's rule or its earlier payments name this one. Some members pay two loans with
 * the same name to one lender. Then each payment is for the one that costs about as much.
 */
export function likeliestLoan(holder: Holder, id: string, payment: TransactionRecord): string {
  const debts = everyAccount(holder).filter(isDebt);
  const name = normalized(debts.find((debt) => accountId(debt) === id)?.accountName ?? '');
  const alike = debts.filter(({ accountName }) => normalized(accountName) === name);
  if (alike.length < 2) return id;
  const before = shiftDays(dayOf(payment), -1);
  const open = alike.filter((loan) => !isRepaid(holder, loan, before));
  const [loan, other] = costing(payment, open);
  return loan && !other ? accountId(loan) : id;
}

/**
 * Whether a payment is for all of these loans from the same lender. Most students get a new loan each year, and later pay them
 * all at once. Then the amount is nearer to what they cost together than to the payment for the first one.
 */
export function arePaidTogether(loans: Account[], { amount = 0 }: Pick<Payment, 'amount'>): boolean {
  const [first] = loans;
  const far = (cents: number): number => Math.abs(cents - centsOf(amount));
  return (
    first !== undefined &&
    loans.every((loan) => groupOf(loan) === 'student') &&
    far(sum(loans, askedOf)) < far(askedOf(first))
  );
}

/** Tells whether a payment is for a home that the member has bought, such as a mortgage. */
export function isForOwnHome(holder: Holder): (payment: Payment) => boolean {
  const debts = debtsPaid(holder);
  return (payment) => payment.userSubcategoryId === mortgage || debts(payment).some((loan) => groupOf(loan) === 'home');
}

/** The part of a payment to the lender of some loans that is for one of them; empty if there is none. */
function shareOf(loan: Account, loans: Account[], payment: TransactionRecord): TransactionRecord[] {
  if (!arePaidTogether(loans, payment)) return loans[0] === loan ? [payment] : [];
  const cents = Math.round((centsOf(payment.amount) * askedOf(loan)) / sum(loans, askedOf));
  return loans.includes(loan) && cents ? [{ ...payment, amount: cents / 100 }] : [];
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
    .filter((transaction) => !transaction.isSplit && !transaction.virtualTransfer && !isPlanned(transaction))
    .flatMap((transaction) =>
      involves(transaction, ids) && !(transaction.accountIdTo === ids[0] && debts(transaction).length > 1)
        ? transaction
        : shareOf(account, debts(transaction), transaction),
    )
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
