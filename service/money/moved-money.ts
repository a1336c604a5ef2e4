import { daysBetween, shiftDays } from '../../contract/days.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, sum } from '../core/cents.ts';
import { accountId, accountsOf, isDebt, nameOf } from '../figures/account.ts';
import { onlyRepaid } from '../figures/balances.ts';
import { debtsPaid } from '../figures/loan-payments.ts';
import { isUpcoming, linkedCards } from '../figures/spending.ts';
import { roles } from '../records/money-categories.ts';
import type { Member } from '../state.ts';
import { dayOf, isPlanned, mostDays } from '../records/money-transaction.ts';
import { merge } from './merges.ts';
import { mostAlike, namesOf, sourceOf, wordsOf } from './same-purchase.ts';
import { otherSide } from './transaction-groups.ts';
import { inCategory } from './transactions.ts';

/** How banks write about payments of cards and loans, and about the member's other accounts. */
const [aboutPayments, aboutAccounts] = [
  /(?:pay|payment|pymt|pmt|crd|creditcard) /,
  / (?:e?transfer|xfer|trnsfr|savings|sav|checking|chk|account|acct) /,
];
/** How brokers write about money from or to the member's bank, which often only has the broker's name for it. */
const aboutFunds = / (?:ach|contribution|deposit|eft|funds|journal|tfr|transfer|wire|withdrawal) /;

const says = (transaction: TransactionRecord, words: RegExp): boolean =>
  namesOf(transaction).some((name) => words.test(name));

/** Whether what a card has received comes from a shop, even if we don't know the purchase. */
export const saysRefund = (transaction: TransactionRecord): boolean =>
  says(transaction, / (?:refund|return|reversal|cash ?back) /);

/** Whether money may have come from another account or person, and not from a shop. */
export const saysMoved = (transaction: TransactionRecord): boolean =>
  says(transaction, aboutPayments) || says(transaction, aboutAccounts);

/** With these, people mostly pay others. But if one account has sent and another one has received it, it has only moved. */
const betweenPeople = [/ zelle /, / venmo /, / cash app /];

const aboutTransfers = /^ (?:to|from) | (?:transfer|xfer|trnsfr|advance|withdrawal to|deposit from) /;
/** At its end, such as "ally savings account ending in 5678", but not "heritage savings bank". */
const ownAccount =
  /(?:^| )(?:account ending|savings|sav|checking|chk|money market|cd|shares?(?: draft)?|brokerage|hsa|roth ira|heloc|home equity line|line of credit)(?: (?:account|acct|ending|in|on|ref|confirmation|transaction|transfer|[^\s\d]*\d\S*))* $/;
/** How payment services write about money from or to the member's bank. */
const aboutBank =
  /^ (?:(?:standard|instant) transfer|(?:general|user initiated) withdrawal(?: bank account)?|general (?:credit )?card deposit|bank deposit to .*account|top up by [\d ]+|cash out) $/;
export const saysBank = (transaction: TransactionRecord): boolean => says(transaction, aboutBank);
/** How they write about money from a card, whose own file has it as a purchase at the service. */
const aboutCard = /^ general (?:credit )?card deposit $/;
/** Pay, a mortgage or a fee isn't a transfer, even if its text names an account. */
const aboutOthers =
  / (?:payroll|salary|wages|mortgage|rent|loan|insurance|fees?|interest(?! (?:checking|savings))|dividend|llc|inc|corp|company) /;

/** What is borrowed moves like other money of the member, but what is paid back is a payment. */
const aboutCredit = / (?:heloc|home equity line|line of credit) /;

/** Whether money went to or came from an account of the member that we don't know, such as "TRANSFER TO SAV ...5678". */
export function saysOwnAccount(transaction: TransactionRecord): boolean {
  if (saysBank(transaction)) return true;
  if (!says(transaction, aboutTransfers) || says(transaction, aboutOthers)) return false;
  if (!transaction.income && says(transaction, aboutCredit)) return false;
  // One card has paid off another.
  if (says(transaction, / balance transfer /)) return true;
  // Budget apps write so about accounts that they keep themselves.
  if (/^transfer ?: /i.test(transaction.merchantName)) return true;
  const where = transaction.income ? / from (.*? )(?:(?:to|from) |$)/ : / to (.*? )(?:(?:to|from) |$)/;
  return namesOf(transaction).some((name) => {
    // Without "to" or "from", the whole text is about the account: "ONLINE SAVINGS TRANSFER".
    const place = / (?:to|from) /.test(name) ? where.exec(name)?.[1] : name;
    return ownAccount.test(place ?? '');
  });
}

const transferTo = /^ (?:(?:online|mobile|internal) )?(?:(?:transfer|xfer) )?(?:(?:to|from) )?/;

/**
 * Finds the account of the member that a line of a file names, such as "Transfer : Rainy Day Savings". For cards and
 * loans, such a line is a payment. Outside of transfers, a single word, such as "Cash", can be about anything.
 */
export function ownAccountsIn(member: Member): (line: TransactionRecord) => string | undefined {
  const accounts = accountsOf(member).filter((account) => !isDebt(account));
  const known = Map.groupBy(accounts, (account) => wordsOf(nameOf(account)));
  return (line) => {
    const named = namesOf(line).flatMap((name) => {
      const rest = name.replace(transferTo, ' ');
      const is_sure = line.userCategoryId === roles.transfer || rest !== name || name.trim().includes(' ');
      return (is_sure && (known.get(name) ?? known.get(rest))) || [];
    });
    const ids = new Set(named.map(accountId));
    return ids.size === 1 && !ids.has(line.accountId) ? [...ids][0] : undefined;
  };
}

/**
 * Finds the account that the member has chosen for earlier transfers with the same text, such as "TRANSFER TO SAV ...5678".
 * If they have chosen several, nobody knows which one it is this time.
 */
function chosenAccounts(member: Member): (transfer: TransactionRecord) => string | undefined {
  const own = new Set(accountsOf(member).flatMap((account) => (isDebt(account) ? [] : accountId(account))));
  const textOf = ({ accountId: from, income, qfDisplayMerchantName: text }: TransactionRecord): string =>
    `${from} ${income} ${text}`;
  const chosen = Map.groupBy(
    member.money.transactions.filter(
      ({ imported, userCategoryId: category, accountIdTo, accountIdFrom }) =>
        imported && category === roles.transfer && (accountIdTo ?? accountIdFrom),
    ),
    textOf,
  );
  return (transfer) => {
    const [id = '', ...others] = new Set(
      chosen.get(textOf(transfer))?.map(({ accountIdTo, accountIdFrom }) => accountIdTo ?? accountIdFrom),
    );
    return own.has(id) && !others.length ? id : undefined;
  };
}

/** Transfers to or from an own account change it, too, unless it has its own transaction for them. */
export function nameAccounts(member: Member, transfers: TransactionRecord[]): void {
  const [accountIn, chosenFor] = [ownAccountsIn(member), chosenAccounts(member)];
  const named = transfers.flatMap((transfer) => {
    const paired = accountIn(transfer);
    const own = paired ?? chosenFor(transfer);
    return own && !transfer.accountIdTo && !transfer.accountIdFrom ? [{ transfer, own, paired }] : [];
  });
  const placeOf = (account: string, income: boolean, amount: number, day: string): string =>
    `${account} ${income ? '+' : '-'}${centsOf(amount)} ${day}`;
  const there = new Set(
    named.length
      ? member.money.transactions.map((other) => placeOf(other.accountId, other.income, other.amount, dayOf(other)))
      : [],
  );
  const days = Array.from({ length: 2 * mostDays + 1 }, (_, apart) => apart - mostDays);
  for (const { transfer, own, paired } of named) {
    const { income, amount } = transfer;
    if (days.some((later) => there.has(placeOf(own, !income, amount, shiftDays(dayOf(transfer), later))))) continue;
    // Paired transfers keep their category. An account that only follows from an earlier choice can be wrong, so the member
    // can still change both.
    Object.assign(transfer, { [income ? 'accountIdFrom' : 'accountIdTo']: own, ...(paired && { paired: true }) });
  }
}

/** The cents that transfers have moved. What one account sent and another one received is listed twice, and counts once. */
export function movedCents(transfers: TransactionRecord[]): number {
  const counted = transfers.filter((transfer) => !transfer.ignored && !isUpcoming(transfer));
  const sent = counted.filter(({ income, paired }) => !income && !paired);
  const isSentAlready = (received: TransactionRecord): boolean => {
    const { income, paired, accountId } = received;
    if (!income || paired) return false;
    const place = sent.findIndex(
      (other) =>
        centsOf(other.amount) === centsOf(received.amount) &&
        other.accountId !== accountId &&
        (other.accountIdTo ?? accountId) === accountId &&
        Math.abs(daysBetween(dayOf(other), dayOf(received))) <= mostDays,
    );
    if (place >= 0) sent.splice(place, 1);
    return place >= 0;
  };
  return sum(
    counted.filter((transfer) => !isSentAlready(transfer)),
    ({ amount }) => centsOf(amount),
  );
}

/**
 * Finds money that moved between two of the member's accounts and is there twice: as money that left one of them, and as
 * what the bank or the file of the other one has received. The file of a card or loan may have been imported into another
 * account, such as Cash. At least one of the two has just arrived. A payment that was there and names its lender was
 * compared with the lines of the file before.
 */
function movedMoney(
  member: Member,
  incoming: TransactionRecord[],
  existing: TransactionRecord[],
): Map<TransactionRecord, TransactionRecord> {
  const debts = new Map(
    accountsOf(member).flatMap((account) => (isDebt(account) ? [[accountId(account), account]] : [])),
  );
  const repaid = onlyRepaid(accountsOf(member));
  const [cards, arriving, paid] = [linkedCards(member), new Set(incoming), debtsPaid(member)];
  const all = [...incoming, ...existing].filter(
    (other) => !(other.isSplit || other.parentId || other.virtualTransfer || isPlanned(other)),
  );
  const { income: earned, transfer, debt, uncategorized } = roles;
  const received = all.filter(
    ({ income, imported, userCreated, accountId, accountIdFrom, userSubcategoryId: id, userCategoryId: category }) =>
      // Members can also enter what a card or loan has received.
      (imported || !userCreated || debts.has(accountId)) &&
      // What a card has received is a transfer if its file has no categories. In other accounts, it seems to be income.
      income &&
      !accountIdFrom &&
      // A file can also call it as it calls the payment, such as "Mortgage".
      (id === earned || category === debt || category === transfer || repaid.has(accountId)),
  );
  const found = new Map<TransactionRecord, TransactionRecord>();
  if (!received.length) return found;
  const services = new Map(accountsOf(member).map((account) => [accountId(account), wordsOf(nameOf(account))]));
  const invested = new Set(accountsOf(member).flatMap((account) => (account.Key === 'inv' ? accountId(account) : [])));
  const has_cards = received.some((line) => says(line, aboutCard));
  const sent = Map.groupBy(
    all.filter((payment) => {
      const { income, accountId: from, accountIdTo, userCategoryId: category } = payment;
      const may_move = [debt, uncategorized, transfer].includes(category) || (has_cards && debts.has(from));
      return !income && (accountIdTo ? category === debt : may_move || paid(payment).length > 0);
    }),
    (payment) => `${centsOf(payment.amount)} ${dayOf(payment)}`,
  );

  const fits = (line: TransactionRecord, payment: TransactionRecord, is_sure: boolean): boolean => {
    const lender = debts.get(line.accountId);
    if (!arriving.has(line) && !arriving.has(payment)) return false;
    if (payment.userCategoryId === debt)
      return (
        line.userCreated === true &&
        (lender || line.userCategoryId === debt) &&
        (!payment.accountIdTo || arriving.has(payment)) &&
        !(payment.accountId === line.accountId && lender) &&
        (payment.accountIdTo ?? line.accountId) === line.accountId
      );
    if (debts.has(payment.accountId)) {
      const service = services.get(line.accountId);
      return (
        service !== undefined && says(line, aboutCard) && namesOf(payment).some((name) => name.startsWith(service))
      );
    }
    const is_transfer = says(payment, aboutAccounts) && says(line, aboutAccounts);
    // What the member knows of both accounts can be in a third one, such as Cash.
    if (payment.accountId === line.accountId)
      return line.imported && sourceOf(line) !== sourceOf(payment) && is_transfer;
    // A file can call this a transfer or a mortgage. If it also names the lender, both lines would lower the debt.
    if (lender && payment.userCategoryId !== uncategorized)
      return line.userCreated === true && paid(payment).includes(lender);
    if (![uncategorized, transfer].includes(payment.userCategoryId)) return false;
    if (lender)
      return (
        // Payments of loans count as spending, those of cards don't.
        (line.userCreated || cards.has(line.accountId)) &&
        (is_transfer || says(is_sure ? payment : line, aboutPayments))
      );
    if (betweenPeople.some((service) => says(payment, service) && says(line, service))) return true;
    if ([line, payment].some((side) => invested.has(side.accountId) && says(side, aboutFunds))) return true;
    return says(payment, aboutAccounts) || saysBank(payment) || (!is_sure && says(line, aboutAccounts));
  };
  const taken = new Set<TransactionRecord>();
  for (const is_sure of [true, false])
    for (let apart = 0; apart <= mostDays; apart++)
      for (const line of received)
        for (const later of new Set([-apart, apart])) {
          // What a payment service takes arrives there at once, and leaves the bank or card later.
          if (found.has(line) || (later < 0 && saysBank(line))) continue;
          const near = sent.get(`${centsOf(line.amount)} ${shiftDays(dayOf(line), later)}`) ?? [];
          const payment = near.slice(0, mostAlike).find((other) => !taken.has(other) && fits(line, other, is_sure));
          if (!payment) continue;
          taken.add(payment);
          found.set(line, payment);
        }
  return found;
}

/**
 * Finds money that has moved between two of the member's accounts, and puts both sides into the category for transfers. What
 * the member has entered or imported for a card or loan becomes part of the payment instead, and is no longer listed:
 * `merged` says which payment that is.
 */
export function joinMoved(
  member: Member,
  incoming: TransactionRecord[],
  existing: TransactionRecord[],
): { sides: Set<TransactionRecord>; merged: Map<TransactionRecord, TransactionRecord> } {
  const { money } = member;
  const debts = new Set(accountsOf(member).filter(isDebt).map(accountId));
  const moved = movedMoney(member, incoming, existing);
  const merged = new Map<TransactionRecord, TransactionRecord>();
  for (const [received, payment] of moved)
    if (received.userCreated && debts.has(received.accountId)) merged.set(merge(money, received, payment), payment);
    else for (const side of [received, payment]) Object.assign(side, inCategory(money, side, roles.transfer));
  money.transactions = money.transactions.filter((transaction) => !merged.has(transaction));
  return { sides: new Set([...moved].flat()), merged };
}

/**
 * To be called when the other side of moved money is deleted. If that was a line of a file in the wrong account, and the file
 * was imported into the right one, too, the same line is there, and takes its place.
 */
export function joinAgain(member: Member, side: TransactionRecord): void {
  const alike = member.money.transactions.filter(
    (other) => other !== side && centsOf(other.amount) === centsOf(side.amount),
  );
  joinMoved(member, [side], alike);
}

/**
 * To be called when one side of moved money is deleted. The other one is in its own category again, as if the first had
 * never been there.
 */
export function leaveMoved(member: Member, gone: TransactionRecord): void {
  const { money } = member;
  if (gone.userCategoryId !== roles.transfer || gone.accountIdTo || gone.accountIdFrom) return;
  const apart = (other: TransactionRecord): number => Math.abs(daysBetween(dayOf(gone), dayOf(other)));
  const [other] = money.transactions
    .filter(
      (side) =>
        side.userCategoryId === roles.transfer &&
        side.qfDisplaySubcategoryId !== roles.transfer &&
        side.accountId !== gone.accountId &&
        side.income !== gone.income &&
        centsOf(side.amount) === centsOf(gone.amount) &&
        !(side.accountIdTo || side.accountIdFrom) &&
        apart(side) <= mostDays,
    )
    .sort((a, b) => apart(a) - apart(b));
  if (!other) return;
  Object.assign(other, inCategory(money, other, other.qfDisplaySubcategoryId));
  joinAgain(member, other);
}

/**
 * Finds what the other account of a transfer has reported about it. Each bank keeps its own transactions, so one of the
 * two has to be from a file.
 */
export function otherReport(
  transactions: readonly TransactionRecord[],
  transfer: TransactionRecord,
): TransactionRecord | undefined {
  if (!transfer.accountIdTo && !transfer.accountIdFrom) return undefined;
  const { accountId: other, income, amount } = otherSide(transfer);
  const apart = (report: TransactionRecord): number => Math.abs(daysBetween(dayOf(transfer), dayOf(report)));
  return transactions
    .filter(
      (report) =>
        report.accountId === other &&
        report.income === income &&
        centsOf(report.amount) === centsOf(amount) &&
        (report.imported || (transfer.imported && !report.userCreated)) &&
        (report.userSubcategoryId === roles.income || [roles.transfer, roles.debt].includes(report.userCategoryId)) &&
        !(report.accountIdTo || report.accountIdFrom || report.isSplit || report.parentId || report.separated) &&
        apart(report) <= mostDays,
    )
    .sort((a, b) => apart(a) - apart(b))[0];
}
