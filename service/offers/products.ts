/*
 * Builds the lists of savings and checking products, and single records by id. A request first
 * becomes a balance and a set of rules, and listFrom then filters, sorts and pages the seeds with
 * them. Yield, fee and earnings all follow from the balance, which is raised to the minimum for
 * opening an account before any of them is worked out. Sorting uses the same raised balance as the
 * records, so the order agrees with the figures shown.
 */
import type { ProductList, ProductListRequest, ProductRecord } from '../../contract/products.ts';
import { ratingsOf } from '../public/institutions.ts';
import { listFrom, listOf, type ListRequest, offerFor, type Rule } from './product-list.ts';
import { open_end, type ProductSeed, products } from '../seed/products.ts';

/** The balances that the pages assume until somebody enters one. */
const usual_balance = { savings: 10_000, checking: 1_500 };

/** Compared in cents, so that no balance falls between two tiers. */
function yieldFor(tiers: readonly string[], balance: number): number | null {
  // Tiers must be in ascending order, because the first one whose top reaches the balance decides.
  // With tiers of 0 to 999.99 and from 1,000, a balance of 1,000 is 100,000 cents, more than
  // 99,999, so the second one applies. A balance below the start of the deciding tier earns no
  // yield, which is null and not 0.
  for (const tier of tiers) {
    const [from = 0, to = 0, , apy = 0] = tier.split('|').map(Number);
    if (Math.round(balance * 100) <= Math.round(to * 100) || to >= open_end) return balance >= from ? apy : null;
  }
  return null;
}

type Offer = ProductSeed['offer'];

/**
 * A null free_from means that no balance waives the fee.
 */
const feeFor = ({ monthly_fee, min_balance_to_avoid_monthly_fee: free_from }: Offer, balance: number): number =>
  free_from !== null && balance >= free_from ? 0 : monthly_fee;

/** The interest on the balance after this many months, minus the fees, in whole cents. */
function earningsFor(offer: Offer, balance: number, months: number): number | null {
  const apy = yieldFor(offer.rateInfos, balance);
  if (apy === null) return null;
  // The yield is compounded for the part of a year. For example, 10,000 at 4% for 12 months gives
  // 40,000 cents, and a monthly fee of 5 takes off 6,000, which leaves 34,000. Fees can make the
  // result negative.
  const interest = Math.round(balance * 100 * ((1 + apy / 100) ** (months / 12) - 1));
  return interest - Math.round(feeFor(offer, balance) * 100) * months;
}

/** Accounts that need a higher balance show their figures for that one. */
const balanceFor = ({ min_to_open }: Offer, wanted: number): number => Math.max(min_to_open, wanted);

function recordOf({ offer, inst_id }: ProductSeed, wanted: number): ProductRecord {
  const balance = balanceFor(offer, wanted);
  // Accounts without a term show what they earn in one year.
  const cents = earningsFor(offer, balance, offer.term ?? 12);
  return {
    ...offer,
    ...ratingsOf(inst_id),
    edu_editors_review_url: `/b/${offer.id}#editor`,
    apy: yieldFor(offer.rateInfos, balance),
    due_fee: feeFor(offer, balance),
    balance,
    earnings: cents === null ? null : cents / 100,
  };
}

const types: Record<string, Offer['pdtType']> = { sv: 'Savings', mm: 'Money Market', cd: 'CD' };

/**
 * The codes are n for no fee, w for a fee that a high enough balance waives, and y for one that
 * always applies.
 */
const feeKind = ({ monthly_fee, min_balance_to_avoid_monthly_fee: free_from }: Offer): string => {
  if (!monthly_fee) return 'n';
  return free_from === null ? 'y' : 'w';
};

function savingsRules({ inst, at, mfee, term }: ProductListRequest, balance: number): Rule<ProductSeed>[] {
  // CDs are listed only if the request asks for them. An unknown code becomes undefined and
  // matches no product.
  const kinds = (listOf(at) ?? ['sv', 'mm']).map((code) => types[code]);
  // The term is a range here, not a list of choices: 12,24 means from 12 to 24 months, and 12
  // alone has no upper end.
  const [shortest = 0, longest = Infinity] = (listOf(term) ?? []).map(Number);
  const fees = listOf(mfee);
  // For a single institution, products that need a higher balance stay in the list, since recordOf
  // raises the balance for them.
  return [
    ({ offer }) => kinds.includes(offer.pdtType),
    ({ offer }) => !fees || fees.includes(feeKind(offer)),
    ({ offer }) => offer.term === null || (offer.term >= shortest && offer.term <= longest),
    ({ offer }) => Boolean(inst) || offer.min_to_open <= balance,
  ];
}

function checkingRules({ inst, dca, dc, ft, ftr, rw, ndc, ut }: ProductListRequest): Rule<ProductSeed>[] {
  const cards = listOf(dc);
  const abroad = listOf(ft);
  // A product needs all requested features, but just one of the requested kinds of card. Accounts
  // for students are left out unless the request asks for them or names an institution.
  return [
    ({ offer }) => offer.pdtType === (dca === 'y' ? 'Prepaid Card' : 'Checking'),
    ({ card }) => !cards || cards.includes(card ?? ''),
    ({ offer }) => !abroad || abroad.includes(offer.foreign_fee ? 'y' : 'n'),
    ({ features }) => (listOf(ftr) ?? []).every((feature) => features.includes(Number(feature))),
    ({ rewards }) => rw !== 'y' || rewards === true,
    ({ card }) => ndc !== 'y' || Boolean(card),
    ({ students }) => Boolean(inst) || ut === 's' || !students,
  ];
}

/** The values to sort by, for each sort code. They are the ones that the list shows. The smallest comes first. */
const orders: Record<string, (offer: Offer, balance: number) => number> = {
  apy: ({ rateInfos }, balance) => -(yieldFor(rateInfos, balance) ?? -1),
  // Without a yield the value is Infinity, which comes last. Two of these subtract to NaN, so
  // listFrom goes on to compare their places.
  as: (offer, balance) => -(earningsFor(offer, balance, offer.term ?? 12) ?? -Infinity),
  mfee: feeFor,
  afee: ({ atmFee }) => atmFee ?? 0,
};

export function productList(request: ListRequest): ProductList<ProductRecord> {
  const is_checking = request.page === 'checking';
  const balance = Number(request.da ?? usual_balance[is_checking ? 'checking' : 'savings']) || 0;
  // An unknown sort code makes all products equal, which leaves the order to place and then id.
  const order = orders[request.srt ?? 'ftr'] ?? (() => 0);
  return listFrom(request, {
    products,
    rules: is_checking ? checkingRules(request) : savingsRules(request, balance),
    order: ({ offer }) => order(offer, balanceFor(offer, balance)),
    recordOf: (product) => recordOf(product, balance),
  });
}

export function productsById(
  ids: readonly number[],
  { da, reader }: Pick<ListRequest, 'da' | 'reader'>,
): ProductRecord[] {
  // The result keeps the order of the ids and skips unknown ones. No filters apply, and the usual
  // balance is chosen for each product, as the ids may mix savings and checking.
  return ids.flatMap((id) => {
    const product = products.find(({ offer }) => offer.id === id);
    if (!product) return [];
    const { pdtType } = product.offer;
    const usual = usual_balance[pdtType === 'Checking' || pdtType === 'Prepaid Card' ? 'checking' : 'savings'];
    return [offerFor(recordOf(product, Number(da ?? usual) || 0), product.inst_id, reader)];
  });
}
