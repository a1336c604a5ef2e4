import { randomUUID } from 'node:crypto';
import { isDay } from '../../contract/days.ts';
import type { NewTransaction, TransactionChanges, TransactionRecord } from '../../contract/transactions.ts';
import { centsOf, highestAmount } from '../core/cents.ts';
import { dayFromNow } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { getOrInsert } from '../core/maps.ts';
import { accountId, accountsOf, includeLines, isDebt, keepBalance } from '../figures/account.ts';
import { roles } from '../records/money-categories.ts';
import type { Holder, Money } from '../records/money-records.ts';
import { dayOf, involves, isPlanned, sameName, transaction } from '../records/money-transaction.ts';
import { dropFound, dropMoved, findBills, renamedIn } from './found-bills.ts';
import { merchantIn } from './import-file.ts';
import { keepLabels } from './labels.ts';
import { usualName } from './merchant-names.ts';
import { correct, countAgain, isByHand, merge } from './merges.ts';
import {
  movedMoney,
  nameAccounts,
  otherReport,
  ownAccountsIn,
  saysMoved,
  saysOwnAccount,
  saysRefund,
} from './moved-money.ts';
import { checkReceipts } from './receipts.ts';
import { needsReview } from './review.ts';
import { endRecurring, follow, leaveRule, renameMerchants, ruleOfMerchant } from './rules.ts';
import { samePurchases, wordsOf } from './same-purchase.ts';
import { categoryFields, change, firstPriority, sortByDay, transactionOf } from './transactions.ts';

/** Where a new transaction comes from. */
export type Source = 'member' | 'file' | 'bank';

/**
 * Adds new transactions. All of them pass through here. Each one gets what is known about its merchant: our name for
 * it, its usual category, and whatever the merchant's rule says. A category that the member has chosen for it wins over
 * the rule, one from a file doesn't. Without a category, `userSubcategoryId` must be 0.
 *
 * A purchase that the bank sends and the member enters becomes one transaction, whichever comes first. It is returned
 * in both cases. The lines of a file were compared before, so that the member could decide about them.
 */
export function takeIn(holder: Holder, source: Source, incoming: TransactionRecord[]): TransactionRecord[] {
  if (!incoming.length) return [];
  const { money } = holder;
  const existing = money.transactions;
  if (source === 'bank') renameMerchants(holder, firstNamed(existing, incoming, namedByBank(existing)));
  const debts = new Set(accountsOf(holder).filter(isDebt).map(accountId));
  const { find, usualCategory, lenderOf } = merchantsOf(money, source, debts);
  const names = new Set(incoming.map(({ qfDisplayMerchantName: name }) => name));
  /** What we know about the merchants that arrive. */
  const known = new Map([...names].map((name) => [name, find(name)]));
  if (source === 'file') {
    const ours = new Map([...known].map(([name, merchant]) => [name, merchant?.name]));
    for (const [name, merchant] of renamedIn(holder, incoming, ours)) known.set(name, find(merchant));
  }
  const [cardIn, ownIn] =
    source === 'file' ? [cardsInTexts(holder), ownAccountsIn(holder)] : [() => undefined, () => undefined];
  // Each label is only looked up once, because all lines of a file can have the same ones.
  const texts = new Set(incoming.flatMap(({ labels }) => labels));
  const labels = new Map([...texts].map((text) => [text, keepLabels(money, [text])]));
  /** The highest payment to each merchant, and the merchants where a card or loan was used. */
  const [highest, charged] = [new Map<string, number>(), new Set<string>()];
  for (const { income, accountId, amount, qfDisplayMerchantName: name } of [...incoming, ...existing]) {
    if (income) continue;
    highest.set(key(name), Math.max(amount, highest.get(key(name)) ?? 0));
    if (debts.has(accountId)) charged.add(key(name));
  }
  const added = (source === 'bank' ? withoutKnown(money, incoming) : incoming).map((given) => {
    const { name, shown } = known.get(given.qfDisplayMerchantName) ?? {
      name: given.qfDisplayMerchantName,
      shown: given.userDisplayMerchantName,
    };
    // What comes into a card pays it off, or is a refund from where it was used. Neither is income. In the file of another
    // account, a refund is at most as high as what was paid to the merchant. Pay is usually higher.
    const received = debts.has(given.accountId) ? roles.transfer : roles.income;
    const is_refund = debts.has(given.accountId)
      ? charged.has(key(name)) || saysRefund(given)
      : source === 'file' && !saysMoved(given) && given.amount <= (highest.get(key(name)) ?? 0);
    const unsorted = given.income && !is_refund ? received : roles.uncategorized;
    const nowhere = saysOwnAccount(given) || ownIn(given) ? roles.transfer : unsorted;
    const card = given.income || debts.has(given.accountId) ? undefined : cardIn(given.merchantName);
    const usual = given.qfDisplaySubcategoryId || usualCategory(name, given.income) || (card ? roles.debt : 0);
    const category = given.userSubcategoryId || stillThere(money, usual) || nowhere;
    const fields = categoryFields(money, category);
    const pays = fields.userCategoryId === roles.debt && !given.income && !given.accountIdTo;
    const lender = pays ? (lenderOf(name) ?? card) : undefined;
    const record: TransactionRecord = {
      ...given,
      userDisplayMerchantName: shown === name ? usualName(money, name) : shown,
      ...(given.importedAs && { userDisplayMerchantName: given.userDisplayMerchantName }),
      qfDisplayMerchantName: name,
      ...fields,
      // A card's own fees can have its name, too.
      ...(lender && lender !== given.accountId && debts.has(lender) && { accountIdTo: lender }),
      qfDisplaySubcategoryId: category,
      labels: [...new Set(given.labels.flatMap((text) => labels.get(text) ?? []))],
      ...(source === 'bank' && { userOpened: false, needsConfirmation: true }),
    };
    return { record, is_chosen: source === 'member' && given.userSubcategoryId > 0 };
  });
  const records = added.map(({ record }) => record);
  money.transactions = [...records.toReversed(), ...existing];
  for (const { record, is_chosen } of added) {
    // A line that the member has moved here from another account has followed the rule before.
    if (record.importedAs) continue;
    // What moves between the member's own accounts stays a transfer.
    const is_moved = record.userCategoryId === roles.transfer && record.accountIdTo !== undefined;
    // The form has offered the member the rule's labels.
    follow(holder, record, { category: is_chosen || is_moved, labels: source === 'member' });
  }

  /** What was merged into another transaction, and into which one. */
  const gone = source === 'file' ? new Map<TransactionRecord, TransactionRecord>() : mergeSame(holder, records);
  const isThere = (transaction: TransactionRecord): boolean => !gone.has(transaction);
  const moved = movedMoney(holder, records.filter(isThere), existing.filter(isThere));
  for (const [received, payment] of moved)
    if (received.userCreated && debts.has(received.accountId)) gone.set(merge(money, received, payment), payment);
    else for (const side of [received, payment]) Object.assign(side, categoryFields(money, roles.transfer));
  money.transactions = money.transactions.filter(isThere);
  const sides = new Set([...moved].flat());
  if (source === 'file')
    nameAccounts(
      holder,
      records.filter((record) => record.userCategoryId === roles.transfer && isThere(record) && !sides.has(record)),
    );
  sortByDay(money);
  // What the settings of today confirm automatically stays confirmed, even if they change later.
  for (const record of records)
    Object.assign(record, firstPriority(record), { needsConfirmation: needsReview(money, record) });
  const stored = records.map((record) => gone.get(record) ?? record);
  dropMoved(holder, [...sides]);
  if (source !== 'member') findBills(holder, stored);
  return stored;
}

/**
 * Merges transactions that have arrived with the others, where both are the same purchase. Returns what is gone, and into
 * which transaction it was merged.
 */
export function mergeSame(holder: Holder, arrived: TransactionRecord[]): Map<TransactionRecord, TransactionRecord> {
  const { money } = holder;
  const arriving = new Set(arrived);
  const existing = money.transactions.filter((transaction) => !arriving.has(transaction) && !transaction.separated);
  const named = namedByBank(existing);
  const gone = new Map<TransactionRecord, TransactionRecord>();
  /** The merchants of bills that were entered or imported, with the names that the bank has for them. */
  const [billed, filed] = [new Map<string, string>(), new Map<string, string>()];
  for (const [record, earlier] of samePurchases(holder, arrived, existing)) {
    const [ours, entered] = [record.qfDisplayMerchantName, earlier.qfDisplayMerchantName];
    const is_entered = !record.userCreated && earlier.userCreated && !named.has(entered) && !sameName(entered, ours);
    if (is_entered && ruleOfMerchant(money, entered)?.subscription)
      (earlier.imported ? filed : billed).set(entered, ours);
    const other = merge(money, record, earlier);
    const kept = other === record ? earlier : record;
    // Both accounts of a transfer can have reported it before the member enters it.
    gone.set(other, isByHand(record) ? mergeReports(holder, kept) : kept);
  }
  // Until an account is linked, its entries can be in another one. If that isn't Cash, it's most likely the same account.
  for (const account of accountsOf(holder).filter(({ Key }) => Key !== 'cash')) {
    const isLost = (entry: TransactionRecord): boolean =>
      !arriving.has(entry) &&
      entry.accountId === accountId(account) &&
      !involves(gone.get(entry) ?? entry, [entry.accountId]);
    keepBalance(holder, account, [...gone.keys()].filter(isLost));
  }
  money.transactions = money.transactions.filter((transaction) => !gone.has(transaction));
  for (const ours of [...billed.values(), ...filed.values()]) dropFound(holder, ours);
  renameMerchants(holder, billed, ['qfDisplayMerchantName']);
  renameMerchants(holder, filed);
  return gone;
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

/** A category that the member has deleted leads to the one that replaced it, if there is any. */
function stillThere({ categories }: Money, id: number | undefined): number | undefined {
  const named = categories
    .flatMap((main) => [main, ...main.group])
    .filter((category) => category.userCategoryId === id);
  return named.some((category) => !category.isDeleted) ? id : named[0]?.mappedCategoryId;
}

interface KnownMerchant {
  /** Our name for it. */
  name: string;
  /** What the member calls it in this purchase, or our name again. */
  shown: string;
}

const key = (name: string): string => name.trim().toLowerCase();

/**
 * What we know about merchants from earlier transactions. The newest ones decide. For what a bank sends, we have a name
 * already, which the spelling of a file doesn't replace.
 */
function merchantsOf(
  { transactions }: Money,
  source: Source,
  debts: ReadonlySet<string> = new Set(),
): {
  find: (name: string) => KnownMerchant | undefined;
  /** Money that came in doesn't say what a purchase is: a refund can be among the income. */
  usualCategory: (name: string, income: boolean) => number | undefined;
  /** The account that payments to this merchant have paid off. */
  lenderOf: (name: string) => string | undefined;
} {
  const [ours, members, categories, spent, lenders] = [
    new Map<string, KnownMerchant>(),
    new Map<string, KnownMerchant>(),
    new Map<string, number>(),
    new Map<string, number>(),
    new Map<string, string>(),
  ];
  let read = 0;
  /** Most merchants were paid lately, so there is no need to read all transactions. */
  function look<T>(known: Map<string, T>, merchant: string): T | undefined {
    for (; read < transactions.length && !known.has(key(merchant)); read += 1) {
      const transaction = transactions[read];
      if (!transaction || transaction.virtualTransfer || isPlanned(transaction)) continue;
      const {
        merchantName: text,
        qfDisplayMerchantName: name,
        userDisplayMerchantName: shown,
        qfDisplaySubcategoryId: category,
        accountIdTo: lender,
        income,
        accountId,
      } = transaction;
      const is_ours = source !== 'bank' || !transaction.userCreated;
      if (!ours.has(key(name)) && is_ours) ours.set(key(name), { name, shown: name });
      // A file can have other words for a merchant than we do.
      const words =
        source === 'file' && transaction.imported && !key(text).includes(key(name)) && key(merchantIn(text));
      if (words && !ours.has(words)) ours.set(words, { name, shown: name });
      // After a merge, the name may be what the member wrote about a single purchase.
      if (!members.has(key(shown)) && !transaction.merged) members.set(key(shown), { name, shown });
      // Whatever a card or loan receives is a transfer.
      const is_received = income && category === roles.transfer && debts.has(accountId);
      if (category !== roles.uncategorized && !is_received) {
        if (!categories.has(key(name))) categories.set(key(name), category);
        if (!income && !spent.has(key(name))) spent.set(key(name), category);
      }
      if (!lenders.has(key(name)) && lender) lenders.set(key(name), lender);
    }
    return known.get(key(merchant));
  }
  let findIn: ReturnType<typeof merchantsInTexts> | undefined;
  return {
    find: (name) =>
      look(ours, name) ??
      (source === 'bank' ? undefined : look(members, name)) ??
      (source === 'file' ? (findIn ??= merchantsInTexts(transactions))(name) : undefined),
    usualCategory: (name, income) => look(income ? categories : spent, name),
    lenderOf: (name) => look(lenders, name),
  };
}

/**
 * Finds the merchant in a text such as "POS PURCHASE GREENLEAF MARKET 00412". Only names that came from a bank are
 * compared: "CHECK" in a file isn't a merchant, and many other lines contain it.
 */
function merchantsInTexts(transactions: TransactionRecord[]): (text: string) => KnownMerchant | undefined {
  const known = new Map<string, KnownMerchant>();
  const names = new Set<string>();
  let longest = 0;
  for (const { userCreated, virtualTransfer, merchantName, qfDisplayMerchantName: name } of transactions)
    for (const text of userCreated || virtualTransfer ? [] : [merchantName, name]) {
      if (names.has(text)) continue;
      names.add(text);
      const words = wordsOf(text);
      getOrInsert(known, words, { name, shown: name });
      longest = Math.max(longest, words.trim().split(' ').length);
    }
  return (text) => {
    const words = wordsOf(text).trim().split(' ');
    for (let length = Math.min(longest, words.length); length > 0; length--)
      for (let from = 0; from + length <= words.length; from++) {
        const merchant = known.get(` ${words.slice(from, from + length).join(' ')} `);
        if (merchant) return merchant;
      }
    return undefined;
  };
}

/**
 * Finds the card that a text such as "HARBOR REWARDS CARD EPAY" names. It has to be linked, or its files imported: then
 * its purchases are known, so the payment isn't spending again. A single word, such as "Visa", can be about anything.
 */
function cardsInTexts(holder: Holder): (text: string) => string | undefined {
  const filed = new Set(holder.money.transactions.flatMap(({ imported, accountId }) => (imported ? accountId : [])));
  const cards = accountsOf(holder)
    .filter(({ Key }) => Key === 'credit-card')
    .filter((card) => card.tradeLineUserData.financialAccountUserData?.synced || filed.has(accountId(card)))
    .map((card) => ({ id: accountId(card), name: wordsOf(card.accountName) }))
    .filter(({ name }) => name.trim().includes(' '));
  return (text) => {
    const words = cards.length ? wordsOf(text) : '';
    const named = cards.filter(({ name }) => words.includes(name));
    return named.length === 1 ? named[0]?.id : undefined;
  };
}

/** Merchants that a bank has named. They keep these names. */
const namedByBank = (transactions: readonly TransactionRecord[]): Set<string> =>
  new Set(transactions.flatMap(({ userCreated, qfDisplayMerchantName: name }) => (userCreated ? [] : name)));

/**
 * The merchants of earlier files for which a bank has a name of its own, which is new to us. In later files, we find that
 * name by ourselves.
 */
function firstNamed(
  existing: TransactionRecord[],
  incoming: TransactionRecord[],
  known: ReadonlySet<string>,
): Map<string, string> {
  const find = merchantsInTexts(incoming.filter(({ qfDisplayMerchantName: name }) => !known.has(name)));
  const texts = new Set(
    existing.flatMap(({ imported, qfDisplayMerchantName: text }) => (imported && !known.has(text) ? text : [])),
  );
  return new Map(
    [...texts].flatMap((text): [string, string][] => {
      const merchant = find(text);
      return merchant ? [[text, merchant.name]] : [];
    }),
  );
}

/** A transaction that the member enters. */
export function add(holder: Holder, data: NewTransaction): TransactionRecord {
  const { transactionDatetime, amount, income, userDisplayMerchantName: name, userSubcategoryId, ...given } = data;
  const known = (id: string): boolean => accountsOf(holder).some((account) => accountId(account) === id);
  if (!isDay(transactionDatetime.slice(0, 10))) refuse('Choose a date.');
  if (!(amount > 0 && amount <= highestAmount)) refuse('Enter an amount.');
  if (!name.trim() || name.length > 100) refuse('Enter a name of at most 100 characters.');
  if (!known(given.accountId) || (given.accountIdTo && !known(given.accountIdTo)))
    refuse('This account no longer exists.');
  if (given.accountId === given.accountIdTo) refuse('Choose two different accounts.');
  checkReceipts(holder.money, given.attachments);

  const category = categoryFields(holder.money, userSubcategoryId);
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
    // Members who enter a transfer name both of its accounts.
    ...(given.accountIdTo && category.userCategoryId === roles.transfer && { paired: true }),
  });
  const [added = entered] = takeIn(holder, 'member', [entered]);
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
export function edit(holder: Holder, id: string, changes: TransactionChanges): TransactionRecord {
  const { userDisplayMerchantName: name, userSubcategoryId: category, accountId: account } = transactionOf(holder, id);
  const transaction = change(holder, id, changes);
  // What the bank of the wrong account has reported doesn't stand for it.
  if (transaction.accountId !== account) countAgain(transaction);
  if (transaction.userSubcategoryId !== category && changes.accountIdTo === undefined) nameLender(holder, transaction);
  if (isPlanned(transaction) && dayOf(transaction) <= dayFromNow(0)) keepPlanned(holder, transaction);
  if (changes.subscription === false) endRecurring(holder, transaction);
  const { merged, parentId } = transaction;
  if (isPlanned(transaction) || parentId) return transaction;
  if (transaction.imported && transaction.accountId !== account && !merged && !transaction.separated)
    return importAgain(holder, transaction);
  // Once the member has named the other account, its own report of the money isn't another transfer.
  if (!isByHand(transaction) || merged)
    return changes.accountIdTo || changes.accountIdFrom ? mergeReports(holder, transaction) : transaction;
  if (changes.userSubcategoryId !== undefined) transaction.qfDisplaySubcategoryId = transaction.userSubcategoryId;
  const is_renamed = transaction.userDisplayMerchantName !== name;
  if (is_renamed) correctMerchant(holder, transaction);
  if (transaction.separated || !(is_renamed || comparedFields.some((field) => changes[field] !== undefined)))
    return transaction;
  // A bank or a file may have reported the purchase before the mistake in the entry was corrected.
  return mergeSame(holder, [transaction]).get(transaction) ?? transaction;
}

/** Treats a line of a file that went into the wrong account as if it had been imported into the right one. */
function importAgain(holder: Holder, line: TransactionRecord): TransactionRecord {
  const { money } = holder;
  money.transactions = money.transactions.filter((other) => other !== line);
  const others = money.transactions.filter(({ separated }) => !separated);
  const [[, known] = []] = samePurchases(holder, [line], others);
  if (known) {
    merge(money, line, known);
    return known;
  }
  const { income, userSubcategoryId: category, qfDisplaySubcategoryId: ours } = line;
  // These follow from the account, unless the member has chosen them.
  const is_usual =
    category === ours && [roles.transfer, income ? roles.income : roles.uncategorized].includes(category);
  const [added = line] = takeIn(holder, 'file', [
    { ...line, ...(is_usual && { userSubcategoryId: 0, qfDisplaySubcategoryId: 0 }) },
  ]);
  // What was chosen for this purchase says nothing about the next ones of its merchant.
  if (!is_usual && added.id === line.id)
    added.qfDisplaySubcategoryId = [roles.transfer, roles.income].includes(ours) ? roles.uncategorized : ours;
  includeLines(holder, [added]);
  return added;
}

/** Merges a transfer with what its other account has reported, and returns the transaction that stays. */
function mergeReports({ money }: Holder, transfer: TransactionRecord): TransactionRecord {
  const received = otherReport(money.transactions, transfer);
  if (!received) return transfer;
  const gone = merge(money, received, transfer);
  money.transactions = money.transactions.filter((transaction) => transaction !== gone);
  return gone === received ? transfer : received;
}

/** A payment that is moved to the debts goes to the same lender as the others of its merchant. */
function nameLender(holder: Holder, payment: TransactionRecord): void {
  const { userCategoryId, income, accountIdTo, accountId: payer, qfDisplayMerchantName: name } = payment;
  if (userCategoryId !== roles.debt || income || accountIdTo) return;
  const lender = merchantsOf(holder.money, 'member').lenderOf(name);
  const is_debt = accountsOf(holder).some((account) => isDebt(account) && accountId(account) === lender);
  if (is_debt && lender !== payer) payment.accountIdTo = lender;
}

/** Members correct the day of an upcoming payment once they have made it. From then on, it is an entry of their own. */
function keepPlanned({ money }: Holder, payment: TransactionRecord): void {
  payment.id = `by-hand-${randomUUID()}`;
  // The rule can plan the next one.
  delete ruleOfMerchant(money, payment.qfDisplayMerchantName)?.plannedFor;
}

/** Finds the merchant of an entry by its new name. A merchant that only this entry has named is renamed. */
function correctMerchant(holder: Holder, entry: TransactionRecord): void {
  const { money } = holder;
  const { userDisplayMerchantName: typed, qfDisplayMerchantName: before } = entry;
  const others = money.transactions.filter((other) => other !== entry && !isPlanned(other));
  const known = merchantsOf({ ...money, transactions: others }, 'member').find(typed);
  const { name, shown } = known ?? { name: typed, shown: typed };
  if (sameName(name, before)) return;
  const is_shared = others.some(({ qfDisplayMerchantName }) => sameName(qfDisplayMerchantName, before));
  if (is_shared || ruleOfMerchant(money, name)) leaveRule(holder, entry);
  if (is_shared)
    Object.assign(entry, { qfDisplayMerchantName: name, subscription: false, subscriptionFrequency: null });
  else {
    // What they have just typed replaces the name that they gave the merchant before.
    delete money.merchants.get(before)?.name;
    renameMerchants(holder, new Map([[before, name]]));
  }
  Object.assign(entry, {
    merchantName: typed,
    userDisplayMerchantName: shown === name ? usualName(money, name) : shown,
  });
  follow(holder, entry, { category: true, labels: true });
}
