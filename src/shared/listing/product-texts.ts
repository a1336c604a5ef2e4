import type { ProductRecord } from '../../../contract/products.ts';
import { formatMoney, formatTotal } from '../util/money';
import { parseRatingsInfo } from '../util/product-texts';

/** A figure of a product with its name. */
export interface Fact {
  label: string;
  value: string;
  tip?: string;
}

/** Fees show their cents where they have some. */
export const price = (dollars: number): string =>
  Number.isInteger(dollars) ? formatTotal(dollars * 100) : formatMoney(Math.round(dollars * 100));

const fee = (dollars: number | null): string => (dollars ? price(dollars) : 'None');
const percent = (value: number): string => `${value.toFixed(2)}%`;

/** "1 year and 1 month". */
export function termText(months: number): string {
  const parts = [
    [Math.floor(months / 12), 'year'],
    [months % 12, 'month'],
  ] as const;
  return parts
    .filter(([count]) => count > 0)
    .map(([count, unit]) => `${count} ${unit}${count > 1 ? 's' : ''}`)
    .join(' and ');
}

export interface RateTier {
  range: string;
  apy: string;
}

/** "from|to|rate|APY". Entries that lack one are left out. */
export function rateTiers(tiers: readonly string[]): RateTier[] {
  return tiers.flatMap((tier) => {
    const [from, to, rate, apy] = tier.split('|');
    if (!from || !to || !rate || !apy) return [];
    const range = Number(to) >= 99_999_999 ? `${amount(from)}+` : `${amount(from)} - ${amount(to)}`;
    return [{ range, apy: `${apy}%` }];
  });
}
const amount = (dollars: string): string => formatTotal(Math.round(Number(dollars)) * 100);

const tips = {
  signature:
    'Some cards will charge a fee whenever you use them to buy something that requires a signature on the receipt and does NOT require your card’s PIN.<br><br>Signature-based transactions are by far the most popular type of transaction.',
  atm: 'What the bank charges when you take out cash at another bank’s machine. The owner of the machine may charge a fee of its own.',
};

type Row = (product: ProductRecord) => Fact | null;

const apy: Row = (product) => (product.apy === null ? null : { label: 'APY', value: percent(product.apy) });
const earnings: Row = ({ earnings: dollars, term }) =>
  dollars === null
    ? null
    : { label: `Earns in ${termText(term ?? 12)}`, value: formatTotal(Math.round(dollars * 100)) };
const monthly_fee: Row = (product) => ({ label: 'Monthly Fee', value: fee(product.monthly_fee) });
const to_open: Row = (product) => ({ label: 'Minimum to Open', value: formatTotal(product.min_to_open * 100) });
const atm_fee: Row = (product) => ({ label: 'ATM Fee', value: fee(product.atmFee), tip: tips.atm });
const signature_fee: Row = (product) => ({
  label: 'Signature Fee',
  value: fee(product.sigTxnFee),
  tip: tips.signature,
});
const avoids_fee: Row = ({ monthly_fee: dollars, min_balance_to_avoid_monthly_fee: balance }) =>
  dollars && balance !== null
    ? { label: 'Minimum balance to avoid monthly fee', value: formatTotal(balance * 100) }
    : null;
const foreign_fee: Row = (product) =>
  product.foreign_fee === null
    ? null
    : { label: 'Foreign Transaction Fee', value: product.foreign_fee ? `${product.foreign_fee}%` : 'None' };

/** The three that count, the most important one first; then what else there is to know. */
const rows: Record<ProductRecord['pdtType'], [figures: Row[], details: Row[]]> = {
  Savings: [
    [apy, earnings, monthly_fee],
    [to_open, avoids_fee],
  ],
  'Money Market': [
    [apy, earnings, monthly_fee],
    [to_open, avoids_fee],
  ],
  CD: [[apy, earnings, to_open], []],
  Checking: [
    [monthly_fee, atm_fee, apy],
    [to_open, avoids_fee, foreign_fee],
  ],
  'Prepaid Card': [
    [monthly_fee, signature_fee, atm_fee],
    [to_open, foreign_fee],
  ],
};

const factsOf = (product: ProductRecord, list: readonly Row[]): Fact[] =>
  list.map((row) => row(product)).filter((fact) => fact !== null);

export const figuresOf = (product: ProductRecord): Fact[] => factsOf(product, rows[product.pdtType][0]);
export const detailsOf = (product: ProductRecord): Fact[] => factsOf(product, rows[product.pdtType][1]);

const rating_labels: Record<string, string> = {
  interest: 'Interest Rates',
  cost: 'Annual Cost',
  otherFeatures: 'Other Features',
  fees: 'Fees',
};

export interface ProductRating {
  /** With one decimal. */
  final_qf_rating: string;
  lines: Fact[];
}

/** Our own rating and what it is made of. A CD is rated by its term. */
export function ratingOf({ qf_ratings, term }: Pick<ProductRecord, 'qf_ratings' | 'term'>): ProductRating | null {
  const { ratings, terms } = parseRatingsInfo(qf_ratings);
  const need = term === null ? 'all' : Object.keys(terms ?? {}).find((key) => terms?.[key] === term);
  const rating = need ? ratings[need] : undefined;
  if (!rating || !Number(rating['total'])) return null;
  const lines = Object.entries(rating).flatMap(([key, value]) => {
    const label = rating_labels[key];
    return label ? [{ label, value: Number(value).toFixed(1) }] : [];
  });
  return { final_qf_rating: Number(rating['total']).toFixed(1), lines };
}

/** The list of all that an institution offers of this kind. */
export function allFrom({ pdtType, inst_name, inst_slug }: ProductRecord): { text: string; address: string } {
  const [words, base] = {
    Savings: ['savings accounts', 'savings-accounts'],
    'Money Market': ['savings accounts', 'savings-accounts'],
    CD: ['CDs', 'cd-rates'],
    Checking: ['checking accounts', 'checking-accounts'],
    'Prepaid Card': ['prepaid debit cards', 'prepaid-debit-cards'],
  }[pdtType];
  return { text: `View all ${words} from ${inst_name}`, address: `/${base}/${inst_slug}` };
}
