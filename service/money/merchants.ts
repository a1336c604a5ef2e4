/*
 * Shows and changes what a member has stored about a merchant or about a lender to whom they pay
 * off a debt. The exported functions first let placeOf find the purchases and the key, and then
 * read or change the record that keptOf has for this key. A new name goes through rename, which
 * changes purchases and rules, so the merchant has to be looked up again under that name
 * afterwards. While a merchant is linked to a company, the company's facts and the member's public
 * rating take the place of the member's own.
 */
import type { MerchantChange, MerchantDetails, MerchantInfo, MerchantKey } from '../../contract/merchants.ts';
import type { TransactionRecord } from '../../contract/transactions.ts';
import { dayFromNow, showDay } from '../core/clock.ts';
import { steps } from '../../contract/periods.ts';
import { showMoney } from '../core/cents.ts';
import { getOrInsert } from '../core/maps.ts';
import { accountId, everyAccount, nameOf } from '../figures/account.ts';
import { counts, dayOf, isEarned, spent } from '../figures/spending.ts';
import { refuse } from '../core/errors.ts';
import { companies } from '../seed/merchants.ts';
import { roles } from '../records/money-categories.ts';
import type { Merchant } from '../records/money-records.ts';
import { mergedInto } from '../records/money-transaction.ts';
import { renamePurchases, usualName } from './merchant-names.ts';
import { noteOf, setNote } from './notes.ts';
import { rate, unrate } from '../public/reviews.ts';
import type { Member } from '../state.ts';

/**
 * The result of one lookup. After a rename, its name is outdated, and the key may no longer be the
 * one that the new name leads to.
 */
interface Place {
  /** The key under which the details are stored. It doesn't change when the member renames the merchant. */
  key: string;
  /**
   * The name as it is shown before any change. The function rename compares purchases and rules
   * with it.
   */
  name: string;
  transactions: TransactionRecord[];
  /** The name under which we know the company. */
  known: string;
}

/**
 * Goes first wherever info is put together, so that fields without a value are blank instead of
 * missing.
 */
const nothing: MerchantInfo = { website: '', phone: '', mapsUrl: '', street: '', city_state: '', country: '' };

/**
 * An account id takes precedence over a name. The whole of a split purchase is left out because
 * its parts are listed, and virtual transfers aren't purchases at a merchant.
 */
function placeOf(member: Member, { userDisplayMerchantName, accountIdTo }: MerchantKey): Place {
  const all = member.money.transactions.filter(({ isSplit, virtualTransfer }) => !isSplit && !virtualTransfer);
  if (accountIdTo) {
    const lender = everyAccount(member).find((account) => accountId(account) === accountIdTo);
    if (!lender) return refuse('This account no longer exists.');
    // Payments to the account count only while they are in the debt category.
    const transactions = all.filter(
      (transaction) => transaction.accountIdTo === accountIdTo && transaction.userCategoryId === roles.debt,
    );
    return { key: accountIdTo, name: nameOf(lender), transactions, known: lender.accountName };
  }
  const name = userDisplayMerchantName ?? '';
  const transactions = all.filter((transaction) => transaction.userDisplayMerchantName === name);
  // A merchant without purchases can still be found if a rule has its name.
  const ruled = member.money.rules.find((rule) => rule.userDisplayMerchantName === name);
  // Members can give several merchants the same name. They share their details, wherever the newest purchase is from.
  const named =
    transactions.find(({ qfDisplayMerchantName: ours }) => ours === name) ??
    transactions.findLast(({ qfDisplayMerchantName: ours }) => usualName(member.money, ours) === name);
  // If purchases from Farmers Market are shown as Greenleaf Market, and one has this as its own
  // name, the key is "Greenleaf Market", whichever is newer. Failing that, a merchant usually
  // shown under this name decides, then the first purchase, then the rule.
  const known = (named ?? transactions[0] ?? ruled)?.qfDisplayMerchantName;
  return known ? { key: known, name, transactions, known } : refuse('You have no transactions with this merchant.');
}

/**
 * Creates an empty record if there is none, even when details are only read. Callers change the
 * record in place and don't store it again.
 */
const keptOf = ({ money }: Member, key: string): Merchant => getOrInsert(money.merchants, key, {});

/**
 * Sums up cents by month and converts to whole currency units only at the end: 12.50 and 7.50 in
 * December are 2,000 cents under "2026-12-01", which gives 20.
 */
function spendingOf(member: Member, { transactions }: Place, is_lender: boolean): MerchantDetails['spending'] {
  const counted = is_lender ? ({ ignored }: TransactionRecord) => !ignored : counts(member);
  const earned = isEarned(member);
  // Leaves out income and whatever is dated after today.
  const bought = transactions.filter(
    (transaction) => !earned(transaction) && dayOf(transaction) <= dayFromNow(0) && counted(transaction),
  );
  const months = new Map<string, number>();
  for (const transaction of bought) {
    const month = `${dayOf(transaction).slice(0, 7)}-01`;
    months.set(month, (months.get(month) ?? 0) + spent(transaction));
  }
  // Dates in this form sort correctly as text. The first and last month limit the steps below,
  // where a month without purchases gets 0.
  const known = [...months.keys()].sort();
  const [from, to] = [known[0], known.at(-1)];
  if (!from || !to) return {};
  return Object.fromEntries(steps({ from, to }, true).map((month) => [month, (months.get(month) ?? 0) / 100]));
}

/**
 * The fields of the answer are spread in order, and later ones win. The member's own info stays
 * stored while a merchant is linked, but isn't shown.
 */
export function merchantDetails(member: Member, asked: MerchantKey): MerchantDetails {
  const place = placeOf(member, asked);
  const { transactions, known } = place;
  const { linked = false, rating = 0, info } = keptOf(member, place.key);
  const company = companies.get(known);
  // Without the uid and the name, only facts remain that can be spread into the answer.
  const { uid = null, name: linkedName = null, ...facts } = company ?? {};
  return {
    ...nothing,
    ...(linked ? facts : info),
    userDisplayMerchantName: place.name,
    ...(asked.accountIdTo && { accountIdTo: asked.accountIdTo }),
    logo: transactions[0]?.merchantLogo ?? null,
    userSubcategoryId: transactions[0]?.userSubcategoryId ?? roles.debt,
    // For a linked merchant, this is the member's public rating of the company.
    rating: linked && uid ? (member.ratings[uid] ?? 0) : rating,
    notes: transactions.map((transaction) => noteOf(member.money, transaction)).find(Boolean) ?? '',
    spending: spendingOf(member, place, Boolean(asked.accountIdTo)),
    recentTransactions: transactions
      .slice(0, 3)
      .map(
        (transaction) =>
          `${transaction.merchantName}, ${showDay(dayOf(transaction))}, ${showMoney(Math.round(transaction.amount * 100))}`,
      ),
    qfInstitutionUid: uid,
    linkedName,
    merchantLinked: linked,
  };
}

/**
 * Renames the purchases that are listed, those that are hidden, and the rules. The rules come in
 * two groups, because some only repeat the usual name of their merchant.
 */
function rename({ money }: Member, { name: before, transactions }: Place, name: string): void {
  // These return if the member joins the parts of a purchase, or separates merged ones.
  const hidden = money.transactions
    .flatMap((purchase) => [...(purchase.isSplit ? [purchase] : []), ...mergedInto(purchase)])
    .filter((purchase) => purchase.userDisplayMerchantName === before);
  // This has to be collected before the purchases are renamed, since usualName may answer
  // differently afterwards.
  const usual = money.rules.filter(
    (rule) => rule.userDisplayMerchantName === usualName(money, rule.qfDisplayMerchantName),
  );
  renamePurchases(money, [...transactions, ...hidden], name);
  for (const rule of money.rules) if (rule.userDisplayMerchantName === before) rule.userDisplayMerchantName = name;
  // Those without a new name of their own still have none.
  for (const rule of usual) rule.userDisplayMerchantName = usualName(money, rule.qfDisplayMerchantName);
}

/**
 * The checks come before anything is changed, so a refused request leaves notes, rating and info
 * as they were. A linked merchant still accepts notes and a rating.
 */
export function changeMerchant(member: Member, asked: MerchantKey, change: MerchantChange): MerchantDetails {
  const place = placeOf(member, asked);
  const kept = keptOf(member, place.key);
  const { name, rating, notes, ...info } = change;
  // Spaces at the ends don't count: 100 characters between them are accepted, 101 are not.
  if (name !== undefined && (!name.trim() || name.trim().length > 100))
    refuse('Enter a name of at most 100 characters.');
  if (kept.linked && (name !== undefined || Object.keys(info).length))
    refuse('This merchant is linked to its company. Unlink it first.');
  if (notes !== undefined) setNote(member.money, place.transactions, notes);

  if (rating !== undefined) {
    // The stars are whole numbers from 1 to 5: 4.6 becomes 5, 0 becomes 1 and 7 becomes 5.
    const stars = Math.min(5, Math.max(1, Math.round(rating)));
    const company = kept.linked && companies.get(place.known);
    if (company) rate(member, String(company.uid), stars);
    else kept.rating = stars;
  }
  if (Object.keys(info).length) kept.info = { ...nothing, ...kept.info, ...info };
  // An account isn't renamed here, so its details are returned under the same request.
  if (name === undefined || asked.accountIdTo) return merchantDetails(member, asked);
  rename(member, place, name.trim());
  const renamed = { userDisplayMerchantName: name.trim() };
  // The new name may already belong to another merchant with another key. Its record keeps what it
  // has and gets only the info or rating that it lacks.
  const shared = keptOf(member, placeOf(member, renamed).key);
  shared.info ??= kept.info;
  shared.rating ??= kept.rating;
  return merchantDetails(member, renamed);
}

export function linkMerchant(member: Member, asked: MerchantKey): void {
  const place = placeOf(member, asked);
  const company = companies.get(place.known);
  if (!company) return refuse('No company is known for this merchant.');
  const kept = keptOf(member, place.key);
  kept.linked = true;
  // The member's own rating becomes the public one, unless they have already rated this company.
  if (kept.rating && !member.ratings[company.uid]) rate(member, String(company.uid), kept.rating);
  // Calls rename directly, because changeMerchant refuses a new name for a linked merchant.
  if (!asked.accountIdTo) rename(member, place, company.name);
}

export function unlinkMerchant(member: Member, asked: MerchantKey): MerchantDetails {
  const place = placeOf(member, asked);
  const kept = keptOf(member, place.key);
  const company = companies.get(place.known);
  if (kept.linked && company) {
    // The public rating has to be copied before unrate removes it. The purchases keep the
    // company's name.
    kept.rating = member.ratings[company.uid];
    unrate(member, String(company.uid));
  }
  delete kept.linked;
  return merchantDetails(member, asked);
}
