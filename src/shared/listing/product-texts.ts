import type { LoanRecord, ProductRecord } from '../../../contract/products.ts';
import { cents, formatTotal } from '../util/money';
import { parseRatingsInfo } from '../util/product-texts';
import { depositRows } from './deposit-facts';
import type { Fact } from './facts';
import { loanRows } from './loan-facts';

export type AnyProduct = ProductRecord | LoanRecord;

export const isLoan = (product: AnyProduct): product is LoanRecord => 'loan_amt' in product;

export interface RateTier {
  range: string;
  apy: string;
}

/** Reads entries such as "from|to|rate|APY". Incomplete ones are left out. */
export function rateTiers(tiers: readonly string[]): RateTier[] {
  return tiers.flatMap((tier) => {
    const [from, to, rate, apy] = tier.split('|');
    if (!from || !to || !rate || !apy) return [];
    const range = Number(to) >= 99_999_999 ? `${amount(from)}+` : `${amount(from)} - ${amount(to)}`;
    return [{ range, apy: `${apy}%` }];
  });
}
const amount = (dollars: string): string => formatTotal(cents(Number(dollars)));

const present = (facts: (Fact | null)[]): Fact[] => facts.filter((fact) => fact !== null);

const factsOf = (product: AnyProduct, place: 0 | 1): Fact[] =>
  isLoan(product)
    ? present(loanRows[product.pdtType][place].map((row) => row(product)))
    : present(depositRows[product.pdtType][place].map((row) => row(product)));

export const figuresOf = (product: AnyProduct): Fact[] => factsOf(product, 0);
export const detailsOf = (product: AnyProduct): Fact[] => factsOf(product, 1);

const rating_labels: Record<string, string> = {
  interest: 'Interest Rates',
  cost: 'Annual Cost',
  otherFeatures: 'Other Features',
  fees: 'Fees',
};

/** The names of the needs for which an account is rated. */
const need_names: Record<string, string> = {
  savings: 'Savings',
  cd: 'Certificates of Deposit',
  checking: 'Everyday Banking',
  prepaid: 'Prepaid Cards',
};

export interface ProductRating {
  /** With one decimal place. */
  final_qf_rating: string;
  /** The purpose for which the account is rated best. */
  need: string;
  lines: Fact[];
}

/** Our own rating and its parts. A CD has a rating for each term. */
export function ratingOf({ qf_ratings, term }: Pick<AnyProduct, 'qf_ratings' | 'term'>): ProductRating | null {
  const { ratings, terms } = parseRatingsInfo(qf_ratings);
  const need = term === null || !terms ? 'all' : Object.keys(terms).find((key) => terms[key] === term);
  const rating = need ? ratings[need] : undefined;
  if (!rating || !Number(rating['total'])) return null;
  const lines = Object.entries(rating).flatMap(([key, value]) => {
    const label = rating_labels[key];
    return label ? [{ label, value: Number(value).toFixed(1) }] : [];
  });
  const name = String(rating['need_name_alias'] ?? need);
  return { final_qf_rating: Number(rating['total']).toFixed(1), need: need_names[name] ?? name, lines };
}

/** The name of our editors' article about the product. */
export function reviewName({ pdtType, inst_name, name }: AnyProduct): string {
  switch (pdtType) {
    case 'Savings':
    case 'Money Market':
    case 'Checking':
      return `${inst_name} ${pdtType} account review`;
    case 'Mortgage':
      return `${inst_name} mortgage review`;
    case 'Home Equity Loan':
    case 'Home Equity Line of Credit':
      return `${inst_name} home equity review`;
    case 'Car Loan':
      return `${inst_name} car loan review`;
    default:
      return `${name} review`;
  }
}

/** What a loan is for, by the codes in the addresses of lists. Without one, lists show loans for a purchase. */
const types: Partial<Record<string, string>> = { Refinance: 'r', 'Used Car': 'u' };

/** A link to all products of this kind from the same institution. */
export function allFrom(product: AnyProduct): { text: string; address: string } {
  const { pdtType, inst_name, inst_slug } = product;
  const [words, base] = {
    Savings: ['savings accounts', 'savings-accounts'],
    'Money Market': ['savings accounts', 'savings-accounts'],
    CD: ['CDs', 'cd-rates'],
    Checking: ['checking accounts', 'checking-accounts'],
    'Prepaid Card': ['prepaid debit cards', 'prepaid-debit-cards'],
    Mortgage: ['mortgages', 'mortgage-rates'],
    'Home Equity Loan': ['home equity loans', 'home-equity-loans'],
    'Home Equity Line of Credit': ['home equity loans', 'home-equity-loans'],
    'Car Loan': ['car loans', 'car-loans'],
    'Personal Loan': ['personal loans', 'personal-loans'],
  }[pdtType];
  const type = 'purpose' in product && types[product.purpose];
  return {
    text: `View all ${words} from ${inst_name}`,
    address: `/${base}/${inst_slug}${type ? `?pt=${type}` : ''}`,
  };
}
