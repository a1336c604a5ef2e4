import { necessary } from '../../contract/categories.ts';
import { daysBetween } from '../../contract/days.ts';
import { normalized } from '../../contract/names.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { getOrInsert } from '../core/maps.ts';
import { accountId, accountsOf, isDebt } from '../figures/account.ts';
import { likeliestLoan } from '../figures/loan-payments.ts';
import { dayOf, isEarned, knowsPurchases } from '../figures/spending.ts';
import { roles } from '../records/money-categories.ts';
import type { Money } from '../records/money-records.ts';
import type { Member } from '../state.ts';
import { isPlanned, mergedInto, sameName } from '../records/money-transaction.ts';
import { amountOf } from './due.ts';
import { isCheck, merchantIn } from './merchant-text.ts';
import { keepLabels } from './labels.ts';
import { usualName } from './merchant-names.ts';
import { ownAccountsIn, saysMoved, saysOwnAccount, saysRefund } from './moved-money.ts';
import { isPay, paidTo } from './payments.ts';
import { mostAlike, wordsOf } from './same-purchase.ts';
import { categoryFields } from './transactions.ts';

// What earlier transactions tell about the merchant of a new one: our name for it, its usual category, and the card or loan
// that is paid.

/** Where a new transaction comes from. */
export type Source = 'member' | 'file' | 'bank';

/** Members can call the merchants of several bills alike. What they enter is for the bill that had this price last time. */
function billedAs(
  member: Member,
  { userDisplayMerchantName: typed, amount }: TransactionRecord,
): KnownMerchant | undefined {
  const bills = member.money.rules.filter((rule) => rule.subscription && sameName(rule.userDisplayMerchantName, typed));
  const bill = bills.length > 1 ? bills.find((rule) => paidTo(member, rule)[0]?.amount === amount) : undefined;
  return bill && { name: bill.qfDisplayMerchantName, shown: bill.userDisplayMerchantName };
}

/** A check is for the bill that costs as much, because banks only have its number. */
function billsOfChecks(
  member: Member,
  incoming: TransactionRecord[],
): (line: TransactionRecord) => KnownMerchant | undefined {
  const bills = incoming.some(isCheck) ? member.money.rules.filter(({ subscription }) => subscription) : [];
  const costing = Map.groupBy(
    bills.filter((rule) => !isPay(member, rule, [])),
    (rule) => amountOf(member, rule),
  );
  return (line) => {
    const [bill, ...others] = isCheck(line) && !line.income ? (costing.get(line.amount) ?? []) : [];
    return bill && !others.length
      ? { name: bill.qfDisplayMerchantName, shown: bill.userDisplayMerchantName }
      : undefined;
  };
}

/** Fills in what is known about the merchants of new transactions. A category that one of them has already stays. */
export function fillIn(member: Member, source: Source, incoming: TransactionRecord[]): TransactionRecord[] {
  const { money } = member;
  const loans = accountsOf(member).filter(isDebt);
  const debts = new Set(loans.map(accountId));
  const cards = new Set(loans.filter(({ Key }) => Key === 'credit-card').map(accountId));
  const { find, usualCategory, lenderOf } = merchantsOf(money, source, { debts, cards });
  const names = new Set(incoming.map(({ qfDisplayMerchantName: name }) => name));
  /** What we know about the merchants that arrive. */
  const known = new Map([...names].map((name) => [name, find(name)]));
  const nothing = (): undefined => undefined;
  const billedBy =
    source === 'member' ? (line: TransactionRecord) => billedAs(member, line) : billsOfChecks(member, incoming);
  const [cardIn, ownIn, movedTo] =
    source === 'file'
      ? [cardsInTexts(member), ownAccountsIn(member), movedBefore(member, incoming)]
      : [nothing, nothing, nothing];
  // Each label is only looked up once, because all lines of a file can have the same ones.
  const texts = new Set(incoming.flatMap(({ labels }) => labels));
  const labels = new Map([...texts].map((text) => [text, keepLabels(money, [text])]));
  /** The highest payment to each merchant, and the merchants where a card or loan was used. Only refunds need them. */
  const [highest, charged] = [new Map<string, number>(), new Set<string>()];
  const may_be_refunded = incoming.some(({ income }) => income) ? [...incoming, ...money.transactions] : [];
  for (const { income, accountId, amount, qfDisplayMerchantName } of may_be_refunded) {
    if (income) continue;
    const name = normalized(qfDisplayMerchantName);
    highest.set(name, Math.max(amount, highest.get(name) ?? 0));
    if (debts.has(accountId)) charged.add(name);
  }
  const earned = isEarned(member);
  return incoming.map((given) => {
    const { name, shown } = billedBy(given) ??
      known.get(given.qfDisplayMerchantName) ?? {
        name: given.qfDisplayMerchantName,
        shown: given.userDisplayMerchantName,
      };
    // What comes into a card pays it off, or is a refund from where it was used. Neither is income. In the file of another
    // account, a refund is at most as high as what was paid to the merchant. Pay is usually higher.
    const received = debts.has(given.accountId) ? roles.transfer : roles.income;
    const was_paid_here = given.amount <= (highest.get(normalized(name)) ?? 0);
    const is_refund = debts.has(given.accountId)
      ? charged.has(normalized(name)) || saysRefund(given)
      : source === 'file' && !saysMoved(given) && was_paid_here;
    const unsorted = given.income && !is_refund ? received : roles.uncategorized;
    const moved = movedTo({ ...given, qfDisplayMerchantName: name });
    const nowhere = saysOwnAccount(given) || ownIn(given) ? roles.transfer : unsorted;
    // A store can have the same name as its own card.
    const may_pay = !given.income && !debts.has(given.accountId) && saysMoved(given);
    const named = may_pay ? cardIn(given.merchantName) : undefined;
    const card = named ?? (moved === 'transfer' ? undefined : moved);
    const usualFor = (income: boolean): number => stillThere(money, usualCategory(name, income)) ?? 0;
    const before = usualFor(given.income);
    // What a card receives is no income, even if other money from there is. The shop may also pay the member, or the card's
    // file was imported into a bank account at first.
    const is_earned = debts.has(given.accountId) && before > 0 && earned(categoryFields(money, before));
    const usual = given.qfDisplaySubcategoryId || (is_earned ? usualFor(false) : before) || (card ? roles.debt : 0);
    const ours = stillThere(money, usual) || nowhere;
    const told = given.userSubcategoryId || ours;
    // Banks and other apps put tax refunds into "Taxes". But most taxes are taken from the pay and were never spent here, so
    // what comes back is income.
    const is_tax_refund = given.income && told === necessary.taxes && !debts.has(given.accountId) && !was_paid_here;
    const category = is_tax_refund && source !== 'member' ? roles.income : told;
    // This can be wrong, so it says nothing about the next ones.
    const is_moved = moved === 'transfer' && category === roles.uncategorized;
    const fields = categoryFields(money, is_moved ? roles.transfer : category);
    const pays = fields.userCategoryId === roles.debt && !given.income && !given.accountIdTo;
    const usualLender = pays ? (lenderOf(name) ?? card) : undefined;
    const lender = usualLender && likeliestLoan(member, usualLender, given);
    return {
      ...given,
      userDisplayMerchantName: shown === name ? usualName(money, name) : shown,
      ...(given.importedAs && { userDisplayMerchantName: given.userDisplayMerchantName }),
      qfDisplayMerchantName: name,
      ...fields,
      // A card's own fees can have its name, too.
      ...(lender && lender !== given.accountId && debts.has(lender) && { accountIdTo: lender }),
      // What the member has chosen for a line before they moved it here says nothing about the next ones.
      qfDisplaySubcategoryId: given.importedAs ? ours : category,
      labels: [...new Set(given.labels.flatMap((text) => labels.get(text) ?? []))],
      ...(source === 'bank' && { userOpened: false, needsConfirmation: true }),
    };
  });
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

/** What the member has entered still tells about its merchant after it was merged with a line of a file. */
const withEntries = (record: TransactionRecord): TransactionRecord[] =>
  record.imported ? [record, ...mergedInto(record)] : [record];

/**
 * What we know about merchants from earlier transactions. The newest ones decide. For what a bank sends, we have a name
 * already, which the spelling of a file doesn't replace.
 */
export function merchantsOf(
  { transactions }: Money,
  source: Source,
  { debts, cards }: { debts: ReadonlySet<string>; cards: ReadonlySet<string> } = { debts: new Set(), cards: new Set() },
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
  /** What the member enters for a card has its name. If a store or bank is called so, too, that says nothing about it. */
  const isCardsName = ({ userCreated, accountIdTo }: TransactionRecord): boolean =>
    userCreated === true && accountIdTo !== undefined && cards.has(accountIdTo);
  function note(transaction: TransactionRecord): void {
    if (transaction.virtualTransfer || isPlanned(transaction)) return;
    const {
      merchantName: text,
      qfDisplayMerchantName: name,
      userDisplayMerchantName: shown,
      qfDisplaySubcategoryId: category,
      accountIdTo: lender,
      income,
      accountId,
    } = transaction;
    const key = normalized(name);
    const is_ours = source !== 'bank' || !transaction.userCreated;
    if (!ours.has(key) && is_ours) ours.set(key, { name, shown: name });
    // A file can have other words for a merchant than we do.
    const words =
      source === 'file' && transaction.imported && !normalized(text).includes(key) && normalized(merchantIn(text));
    if (words && !ours.has(words)) ours.set(words, { name, shown: name });
    // After a merge, the name may be what the member wrote about a single purchase.
    if (!members.has(normalized(shown)) && !transaction.merged) members.set(normalized(shown), { name, shown });
    if (isCardsName(transaction)) return;
    // Whatever a card or loan receives is a transfer.
    const is_received = income && category === roles.transfer && debts.has(accountId);
    if (category !== roles.uncategorized && !is_received) {
      if (!categories.has(key)) categories.set(key, category);
      if (!income && !spent.has(key)) spent.set(key, category);
    }
    if (!lenders.has(key) && lender) lenders.set(key, lender);
  }
  let read = 0;
  /** Most merchants were paid lately, so there is no need to read all transactions. */
  function look<T>(known: Map<string, T>, merchant: string): T | undefined {
    const wanted = normalized(merchant);
    for (; read < transactions.length && !known.has(wanted); read += 1)
      transactions
        .slice(read, read + 1)
        .flatMap(withEntries)
        .forEach(note);
    return known.get(wanted);
  }
  let findIn: ReturnType<typeof merchantsInTexts> | undefined;
  return {
    find: (name) =>
      look(ours, name) ??
      (source === 'bank' ? undefined : look(members, name)) ??
      (source === 'file'
        ? (findIn ??= merchantsInTexts(transactions.flatMap(withEntries).filter((other) => !isCardsName(other))))(name)
        : undefined),
    usualCategory: (name, income) => look(income ? categories : spent, name),
    lenderOf: (name) => look(lenders, name),
  };
}

/**
 * Finds the merchant in a text such as "POS PURCHASE GREENLEAF MARKET 00412". The names come from banks, or the member has
 * typed them. Other files don't have any: "CHECK" isn't a merchant, and many lines contain it. So may a single typed word.
 */
function merchantsInTexts(transactions: TransactionRecord[]): (text: string) => KnownMerchant | undefined {
  const known = new Map<string, KnownMerchant>();
  const names = new Set<string>();
  let longest = 0;
  for (const { userCreated, imported, virtualTransfer, merchantName, qfDisplayMerchantName: name } of transactions)
    for (const text of imported || virtualTransfer ? [] : [merchantName, name]) {
      if (names.has(text)) continue;
      const words = wordsOf(text);
      if (userCreated && !words.trim().includes(' ')) continue;
      names.add(text);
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
 * Finds the linked card that a text such as "HARBOR REWARDS CARD EPAY" names. Its purchases are known, so the payment isn't
 * spending again. A single word, such as "Visa", can be about anything. A card that isn't linked can have the name of a
 * bank, which is also in the payments of its car loans. What such a card has received is in its own file.
 */
function cardsInTexts(member: Member): (text: string) => string | undefined {
  const cards = accountsOf(member)
    .filter(({ Key, tradeLineUserData: { financialAccountUserData: link } }) => Key === 'credit-card' && link?.synced)
    .map((card) => ({ id: accountId(card), name: wordsOf(card.accountName) }))
    .filter(({ name }) => name.trim().includes(' '));
  return (text) => {
    const words = cards.length ? wordsOf(text) : '';
    const named = cards.filter(({ name }) => words.includes(name));
    return named.length === 1 ? named[0]?.id : undefined;
  };
}

/** The payments of a card are further apart, because they come once a month. */
const leastApart = 20;
/** How many banks name the card that is paid: "to Chase card ending in 4321", "TO CREDIT CARD ********4321". */
const cardNumber = / to \D{1,60}(\d{4})\b/i;

/**
 * Finds out from earlier lines with the same text whether money moves between the member's accounts: returns "transfer", or
 * the id of the card that it pays off. Otherwise, it would count as spending each month until the file of the other account
 * is imported, too. The newest lines may still be waiting for that file. Unless the text has the number of the card, two
 * cards of one bank can be paid with the same text, so a single earlier line isn't enough, and a second payment in a month
 * can be for a new card. Other people can be paid with it, too, so only the same amount as before is a transfer.
 */
function movedBefore(member: Member, incoming: TransactionRecord[]): (line: TransactionRecord) => string | undefined {
  const isKnown = knowsPurchases(member);
  const numberIn = ({ merchantName }: TransactionRecord): string => cardNumber.exec(merchantName)?.[1] ?? '';
  const textOf = (line: TransactionRecord): string =>
    `${line.accountId} ${line.income} ${normalized(line.qfDisplayMerchantName)} ${numberIn(line)}`;
  const lines = Map.groupBy([...incoming, ...member.money.transactions.filter(({ imported }) => imported)], textOf);
  return (line) => {
    const alike = lines.get(textOf(line))?.slice(0, mostAlike) ?? [];
    const all = alike.map(({ userCategoryId, accountIdTo }) =>
      userCategoryId === roles.transfer ? 'transfer' : accountIdTo,
    );
    const [moved, ...others] = all.slice(Math.max(0, all.findIndex(Boolean)), all.findLastIndex(Boolean) + 1);
    if (!moved || !others.length || others.some((other) => other !== moved)) return undefined;
    if (moved === 'transfer')
      return alike.some((other, place) => all[place] && other.amount === line.amount) ? moved : undefined;
    const isNear = (other: TransactionRecord): boolean =>
      other.id !== line.id && Math.abs(daysBetween(dayOf(other), dayOf(line))) < leastApart;
    return isKnown(moved, dayOf(line)) && (numberIn(line) || !alike.some(isNear)) ? moved : undefined;
  };
}

/** Merchants that a bank has named. They keep these names. */
export const namedByBank = (transactions: readonly TransactionRecord[]): Set<string> =>
  new Set(transactions.flatMap(({ userCreated, qfDisplayMerchantName: name }) => (userCreated ? [] : name)));

/**
 * The merchants of earlier files for which a bank has a name of its own, which is new to us. In later files, we find that
 * name by ourselves.
 */
export function firstNamed(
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
