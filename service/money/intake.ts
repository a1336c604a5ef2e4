import { randomUUID } from 'node:crypto';
import { isDay } from '../../contract/days.ts';
import { normalized } from '../../contract/names.ts';
import type { NewTransaction, TransactionChanges, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, highestAmount } from '../core/cents.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { accountId, accountsOf, isDebt } from '../figures/account.ts';
import { includeLines } from '../figures/balance-changes.ts';
import { likeliestLoan } from '../figures/loan-payments.ts';
import { roles } from '../records/money-categories.ts';
import type { Money } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { dayOf, isByHand, isPlanned, sameName, transaction } from '../records/money-transaction.ts';
import { dropFound, dropMoved, findBills } from './found-bills.ts';
import { fillIn, firstNamed, merchantsOf, namedByBank, type Source } from './known-merchants.ts';
import { usualName } from './merchant-names.ts';
import { correct, countAgain, merge } from './merges.ts';
import { joinMoved, leaveMoved, nameAccounts, otherReport } from './moved-money.ts';
import { ofMerchant, paymentsOf } from './payments.ts';
import { checkReceipts } from './receipts.ts';
import { needsReview } from './review.ts';
import { follow, leaveRule, ruleOfMerchant } from './applied-rules.ts';
import { changeRule, correctBill, endRecurring, nextLoan, renameMerchants } from './rules.ts';
import { samePurchases } from './same-purchase.ts';
import { partsOf } from './transaction-groups.ts';
import { categoryFields, change, firstPriority, inCategory, remove, sortByDay, transactionOf } from './transactions.ts';

/**
 * Adds new transactions. All of them pass through here. Each one gets what is known about its merchant: our name for
 * it, its usual category, and whatever the merchant's rule says. A category that the member has chosen for it wins over
 * the rule, one from a file doesn't. Without a category, `userSubcategoryId` must be 0.
 *
 * A purchase that the bank sends and the member enters becomes one transaction, whichever comes first. It is returned
 * in both cases. The lines of a file were compared before, so that the member could decide about them.
 */
export function takeIn(member: Member, source: Source, incoming: TransactionRecord[]): TransactionRecord[] {
  if (!incoming.length) return [];
  const { money } = member;
  const existing = money.transactions;
  const named = source === 'bank' ? firstNamed(existing, incoming, namedByBank(existing)) : new Map<string, string>();
  renameMerchants(member, named);
  const debts = new Set(accountsOf(member).filter(isDebt).map(accountId));
  // The form begins with "Income", and files can say so, too. But what a card receives is a payment or a refund. Files also
  // put the interest that a card charges into the category "Interest", which is for what savings earn.
  const isUnsorted = ({ income, userSubcategoryId: id, accountId }: TransactionRecord): boolean =>
    debts.has(accountId) &&
    (source === 'file' && id
      ? categoryFields(money, id).userCategoryId === roles.income
      : income && id === roles.income);
  const arriving = (source === 'bank' ? withoutKnown(money, incoming) : incoming).map((record) =>
    isUnsorted(record) ? { ...record, userSubcategoryId: 0 } : record,
  );
  const records = fillIn(member, source, arriving);
  money.transactions = [...records.toReversed(), ...existing];
  sortLines(member, new Set(named.values()));
  if (source === 'file')
    sortRefunds(
      money,
      records.filter(({ income, accountId }) => !income && debts.has(accountId)),
    );
  for (const [place, record] of records.entries()) {
    // A line that the member has moved here from another account has followed the rule before.
    if (record.importedAs) continue;
    const is_chosen = source === 'member' && (arriving[place]?.userSubcategoryId ?? 0) > 0;
    // What moves between the member's own accounts stays a transfer.
    const is_moved = record.userCategoryId === roles.transfer && record.accountIdTo !== undefined;
    // The form has offered the member the rule's labels.
    follow(member, record, { category: is_chosen || is_moved, labels: source === 'member' });
  }

  /** What was merged into another transaction, and into which one. */
  const gone = source === 'file' ? new Map<TransactionRecord, TransactionRecord>() : mergeSame(member, records);
  const isThere = (transaction: TransactionRecord): boolean => !gone.has(transaction);
  const { sides, merged } = joinMoved(member, records.filter(isThere), existing.filter(isThere));
  for (const [received, payment] of merged) gone.set(received, payment);
  if (source === 'file')
    nameAccounts(
      member,
      records.filter((record) => record.userCategoryId === roles.transfer && isThere(record) && !sides.has(record)),
    );
  sortByDay(money);
  // What the settings of today confirm automatically stays confirmed, even if they change later.
  for (const record of records)
    Object.assign(record, firstPriority(record), { needsConfirmation: needsReview(money, record) });
  const stored = records.map((record) => gone.get(record) ?? record);
  dropMoved(member, [...sides]);
  if (source !== 'member') findBills(member, stored);
  return stored;
}

/** Gives the lines of earlier files the categories that a bank has for their merchants, unless the member has sorted them. */
function sortLines(member: Member, merchants: ReadonlySet<string>): void {
  const { money } = member;
  const { usualCategory } = merchantsOf(money, 'bank');
  for (const line of money.transactions) {
    const { imported, income, userCategoryId, qfDisplayMerchantName: name } = line;
    if (!imported || userCategoryId !== roles.uncategorized || !merchants.has(name)) continue;
    const category = usualCategory(name, income);
    if (!category) continue;
    Object.assign(line, inCategory(money, line, category), { qfDisplaySubcategoryId: category });
    nameLender(member, line);
  }
}

/** Refunds looked like payments of the card until a file with older purchases has arrived. */
function sortRefunds(money: Money, purchases: TransactionRecord[]): void {
  const bought = new Map(purchases.map((purchase) => [normalized(purchase.qfDisplayMerchantName), purchase]));
  const cards = new Set(purchases.map(({ accountId }) => accountId));
  for (const line of money.transactions) {
    const { imported, income, accountId, accountIdFrom, userSubcategoryId: chosen } = line;
    if (!imported || !income || accountIdFrom || !cards.has(accountId)) continue;
    if (chosen !== roles.transfer || line.qfDisplaySubcategoryId !== chosen) continue;
    const { userSubcategoryId: category } = bought.get(normalized(line.qfDisplayMerchantName)) ?? {};
    if (category) Object.assign(line, inCategory(money, line, category), { qfDisplaySubcategoryId: category });
  }
}

/**
 * Merges transactions that have arrived with the others, where both are the same purchase. Returns what is gone, and into
 * which transaction it was merged.
 */
export function mergeSame(member: Member, arrived: TransactionRecord[]): Map<TransactionRecord, TransactionRecord> {
  const { money } = member;
  const arriving = new Set(arrived);
  const existing = money.transactions.filter((transaction) => !arriving.has(transaction) && !transaction.separated);
  const named = namedByBank(existing);
  const gone = new Map<TransactionRecord, TransactionRecord>();
  /** The merchants of bills that were entered or imported, with the names that the bank has for them. */
  const [billed, filed] = [new Map<string, string>(), new Map<string, string>()];
  for (const [record, earlier] of samePurchases(member, arrived, existing)) {
    const [ours, entered] = [record.qfDisplayMerchantName, earlier.qfDisplayMerchantName];
    const is_entered = !record.userCreated && earlier.userCreated && !named.has(entered) && !sameName(entered, ours);
    if (is_entered && ruleOfMerchant(money, entered)?.subscription)
      (earlier.imported ? filed : billed).set(entered, ours);
    const other = merge(money, record, earlier);
    const kept = other === record ? earlier : record;
    // Both accounts of a transfer can have reported it before the member enters it.
    gone.set(other, isByHand(record) ? mergeReports(member, kept) : kept);
  }
  money.transactions = money.transactions.filter((transaction) => !gone.has(transaction));
  for (const ours of [...billed.values(), ...filed.values()]) dropFound(member, ours);
  renameMerchants(member, billed, ['qfDisplayMerchantName']);
  renameMerchants(member, filed);
  sortLines(member, new Set(filed.values()));
  return gone;
}

/**
 * Moves what the member has entered to the account and the bill for which a file has it under another name. Each line
 * comes with the same purchase as it was there before.
 */
export function settleEntries(member: Member, lines: ReturnType<typeof samePurchases>): void {
  const { money } = member;
  const named = namedByBank(money.transactions);
  const { find } = merchantsOf(money, 'file');
  const isBilled = (merchant: string): boolean => ruleOfMerchant(money, merchant)?.subscription === true;
  for (const [{ qfDisplayMerchantName: text, accountId, income, transactionDatetime, amount }, entry] of lines) {
    // The other account of a transfer has a line for it, too, with a name of its own.
    if (!isByHand(entry) || entry.income !== income) continue;
    const records = [entry, ...(entry.isSplit ? partsOf(money, entry) : [])];
    for (const record of records) Object.assign(record, { accountId, inFile: true });
    // The next file can have it again, and a check can have been cashed long after its entry.
    entry.importedAs ??= { transactionDatetime, amount, income, accountId };
    const [ours, entered] = [find(text)?.name ?? text, entry.qfDisplayMerchantName];
    if (sameName(ours, entered) || named.has(entered)) continue;
    if (isBilled(entered)) {
      dropFound(member, ours);
      renameMerchants(member, new Map([[entered, ours]]), ['qfDisplayMerchantName']);
    } else if (isBilled(ours))
      for (const record of records) {
        record.qfDisplayMerchantName = ours;
        follow(member, record, { name: true, category: true, labels: true });
      }
  }
}

/** Banks send some transactions again. Those that are there already are brought up to date, and left out. */
function withoutKnown(money: Money, incoming: TransactionRecord[]): TransactionRecord[] {
  const sent = new Map(incoming.map((transaction) => [transaction.id, transaction]));
  for (const known of money.transactions) {
    const again = sent.get(known.id);
    if (!again) continue;
    correct(money, known, again);
    sent.delete(known.id);
  }
  return [...sent.values()];
}

/** A transaction that the member enters. */
export function add(member: Member, data: NewTransaction): TransactionRecord {
  const { transactionDatetime, amount, income, userDisplayMerchantName: name, userSubcategoryId, ...given } = data;
  const known = (id: string): boolean => accountsOf(member).some((account) => accountId(account) === id);
  if (!isDay(transactionDatetime.slice(0, 10))) refuse('Choose a date.');
  if (!(amount > 0 && amount <= highestAmount)) refuse('Enter an amount.');
  if (!name.trim() || name.length > 100) refuse('Enter a name of at most 100 characters.');
  if (!known(given.accountId) || (given.accountIdTo && !known(given.accountIdTo)))
    refuse('This account no longer exists.');
  if (given.accountId === given.accountIdTo) refuse('Choose two different accounts.');
  checkReceipts(member.money, given.attachments);

  const category = categoryFields(member.money, userSubcategoryId);
  const entered = transaction(name.trim(), {
    id: `by-hand-${randomUUID()}`,
    transactionDatetime,
    amount: centsOf(amount) / 100,
    income,
    accountId: given.accountId,
    ...(given.accountIdTo && { accountIdTo: given.accountIdTo }),
    ...(given.priority && !income && { priority: given.priority }),
    ...category,
    labels: given.labels,
    note: given.note,
    attachments: given.attachments ?? null,
    userCreated: true,
    enteredAt: now().toISOString(),
    // Members who enter a transfer name both of its accounts.
    ...(given.accountIdTo && category.userCategoryId === roles.transfer && { paired: true }),
  });
  const [added = entered] = takeIn(member, 'member', [entered]);
  return added;
}

/** What an entry has to have in common with a purchase that a bank or a file has reported. */
const comparedFields = [
  'amount',
  'transactionDatetime',
  'accountId',
  'income',
  'accountIdTo',
  'accountIdFrom',
] as const;

/** Changes a transaction as the member wishes. What they correct in an entry counts as if they had typed it at first. */
export function edit(member: Member, id: string, changes: TransactionChanges): TransactionRecord {
  const before = { ...transactionOf(member, id) };
  const { userDisplayMerchantName: name, userSubcategoryId: category, accountId: account } = before;
  const transaction = change(member, id, changes);
  if (isByHand(transaction) && !isPlanned(transaction)) correctBill(member, transaction, before);
  // What the bank of the wrong account has reported doesn't stand for it.
  if (transaction.accountId !== account) countAgain(transaction);
  if (transaction.userSubcategoryId !== category && changes.accountIdTo === undefined) nameLender(member, transaction);
  if (changes.accountIdTo) nextLoan(member, transaction, before);
  if (isPlanned(transaction) && dayOf(transaction) <= dayFromNow(0)) keepPlanned(member, transaction);
  if (changes.subscription === false) endRecurring(member, transaction);
  const { merged, parentId } = transaction;
  if (isPlanned(transaction) || parentId) return transaction;
  if (transaction.imported && transaction.accountId !== account && !merged && !transaction.separated)
    return importAgain(member, transaction);
  // Once the member has named the other account, its own report of the money isn't another transfer.
  if (!isByHand(transaction) || merged)
    return changes.accountIdTo || changes.accountIdFrom ? mergeReports(member, transaction) : transaction;
  if (changes.userSubcategoryId !== undefined) transaction.qfDisplaySubcategoryId = transaction.userSubcategoryId;
  const is_renamed = transaction.userDisplayMerchantName !== name;
  if (is_renamed) correctMerchant(member, transaction);
  if (transaction.separated || !(is_renamed || comparedFields.some((field) => changes[field] !== undefined)))
    return transaction;
  // A bank or a file may have reported the purchase before the mistake in the entry was corrected.
  return mergeSame(member, [transaction]).get(transaction) ?? transaction;
}

/**
 * Deletes a transaction. If it was the only one of its merchant or lender, nothing is expected from there anymore. A schedule
 * that the member has set up without any payment stays.
 */
export function deleteTransaction(member: Member, id: string): void {
  const { money } = member;
  const gone = money.transactions.find((transaction) => transaction.id === id);
  remove(member, id);
  if (gone) leaveMoved(member, gone);
  const rule = ruleOfMerchant(money, gone?.qfDisplayMerchantName ?? '');
  if (!gone || !rule?.subscription || rule.subscriptionAmount === undefined) return;
  if (ofMerchant(money, rule.qfDisplayMerchantName).length || paymentsOf(member, rule).length) return;
  dropFound(member, rule.qfDisplayMerchantName);
  // A rule that does more only loses its schedule. The payments of a file may soon be imported again, so they keep it.
  if (isByHand(gone) && money.rules.includes(rule)) changeRule(member, rule, { ...rule, subscription: false });
}

/** Treats a line of a file that went into the wrong account as if it had been imported into the right one. */
function importAgain(member: Member, line: TransactionRecord): TransactionRecord {
  const { money } = member;
  const known = mergeSame(member, [line]).get(line);
  if (known) return known;
  money.transactions = money.transactions.filter((other) => other !== line);
  const { income, userSubcategoryId: category, qfDisplaySubcategoryId: ours } = line;
  // These follow from the account, unless the member has chosen them.
  const follows = [roles.transfer, income ? roles.income : roles.uncategorized].includes(ours);
  const [added = line] = takeIn(member, 'file', [
    { ...line, ...(follows && { userSubcategoryId: category === ours ? 0 : category, qfDisplaySubcategoryId: 0 }) },
  ]);
  includeLines(member, [added]);
  return added;
}

/** Merges a transfer with what its other account has reported, and returns the transaction that stays. */
function mergeReports({ money }: Member, transfer: TransactionRecord): TransactionRecord {
  const received = otherReport(money.transactions, transfer);
  if (!received) return transfer;
  const gone = merge(money, received, transfer);
  money.transactions = money.transactions.filter((transaction) => transaction !== gone);
  return gone === received ? transfer : received;
}

/** A payment that is moved to the debts goes to the same lender as the others of its merchant. */
function nameLender(member: Member, payment: TransactionRecord): void {
  const { userCategoryId, income, accountIdTo, accountId: payer, qfDisplayMerchantName: name } = payment;
  if (userCategoryId !== roles.debt || income || accountIdTo) return;
  const usual = merchantsOf(member.money, 'member').lenderOf(name);
  const lender = usual && likeliestLoan(member, usual, payment);
  const is_debt = accountsOf(member).some((account) => isDebt(account) && accountId(account) === lender);
  if (is_debt && lender !== payer) payment.accountIdTo = lender;
}

/** Members correct the day of an upcoming payment once they have made it. From then on, it is an entry of their own. */
function keepPlanned({ money }: Member, payment: TransactionRecord): void {
  payment.id = `by-hand-${randomUUID()}`;
  // The rule can plan the next one.
  delete ruleOfMerchant(money, payment.qfDisplayMerchantName)?.plannedFor;
}

/** Finds the merchant of an entry by its new name. A merchant that only this entry has named is renamed. */
function correctMerchant(member: Member, entry: TransactionRecord): void {
  const { money } = member;
  const { userDisplayMerchantName: typed, qfDisplayMerchantName: before } = entry;
  const others = money.transactions.filter((other) => other !== entry && !isPlanned(other));
  const known = merchantsOf({ ...money, transactions: others }, 'member').find(typed);
  const { name, shown } = known ?? { name: typed, shown: typed };
  if (name === before) return;
  const is_shared = others.some(({ qfDisplayMerchantName }) => sameName(qfDisplayMerchantName, before));
  // When only the spelling was corrected, the rule goes with the new name.
  if (is_shared || (!sameName(name, before) && ruleOfMerchant(money, name))) leaveRule(member, entry);
  if (is_shared)
    Object.assign(entry, { qfDisplayMerchantName: name, subscription: false, subscriptionFrequency: null });
  else {
    // What they have just typed replaces the name that they gave the merchant before.
    delete money.merchants.get(before)?.name;
    renameMerchants(member, new Map([[before, name]]));
  }
  Object.assign(entry, {
    merchantName: typed,
    userDisplayMerchantName: shown === name ? usualName(money, name) : shown,
  });
  follow(member, entry, { category: true, labels: true });
}
