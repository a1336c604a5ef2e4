import type { BestCardGroups, BestOfProduct } from '../../../contract/best-of.ts';
import { CreditCard } from '../../shared/cards/credit-card';

const deposits = ['Savings', 'Money Market', 'CD', 'Checking', 'Checking Accounts'];
/** The id of the one bank that takes applications only through its partners. */
const partnersOnly = 13002009;

/** Whether the reader can apply from here. `ace`: they are signed in. */
export function isApplyButtonVisible(product: BestOfProduct, ace: boolean): boolean {
  const { $product, PDT_TYPE = '', UID, ISSUER, AFFILIATE_INFLUENCE_SCOPE: scope } = product;
  const affiliate = product.QF_AFFILIATE_LINK === 'Y';
  if (product.CTA_BUTTON_TYPE === 'learnMore') return false;
  if (deposits.includes(PDT_TYPE)) return affiliate || UID !== partnersOnly;
  if ($product && ['inst', 'loan', 'prsn'].includes($product)) return true;
  if ($product) return affiliate;

  const issuer = ISSUER.toUpperCase();
  if (issuer.indexOf('FIRST PREMIER') > 0 || (issuer === 'CHASE' && !affiliate)) return false;
  const critical = (ace ? product.CRITICAL_LOGGED_IN : product.CRITICAL_LOGGED_OUT) || product.CRITICAL;
  const is_paid = affiliate && scope !== (ace ? 'O' : 'I');
  return is_paid && product.DISCONTINUED === 'N' && critical !== 'N';
}

/** The feature that a box highlights above its figures, as markup. */
export function getFeatureCallOut(product: BestOfProduct): { headline: string; feature: string } | null {
  const { SPECIAL_FEATURE_TYPE: type, SPECIAL_FEATURE_HEADLINE, PROMOTIONAL_HEADLINE } = product;
  if (type === 'Custom' && SPECIAL_FEATURE_HEADLINE)
    return { headline: SPECIAL_FEATURE_HEADLINE, feature: product.SPECIAL_FEATURE ?? '' };
  if (type === 'Use Card Promotional Data' && PROMOTIONAL_HEADLINE)
    return { headline: PROMOTIONAL_HEADLINE, feature: product.MAIN_MARKETING_BULLET ?? '' };
  return null;
}

/** The smallest or largest number of a text like "$0 first year, then $95"; null when it has none. */
export function GetMaxPercentage(text: string | null | undefined, mode: 'min' | 'max' = 'max'): number | null {
  if (!text) return null;
  if (mode === 'min' && text.includes('None')) return 0;
  const numbers = (text.match(/\d[\d,]*(\.\d+)?/g) ?? []).map((digits) => Number(digits.replaceAll(',', '')));
  return numbers.length ? Math[mode](...numbers) : null;
}

/** Sorts the products that pay us before the others, each group in the editors' order. `skip` ignores who pays. */
export function SortCards(cards: readonly BestOfProduct[], skip = false): BestOfProduct[] {
  const last = (card: BestOfProduct): number => (skip || card.QF_AFFILIATE_LINK === 'Y' ? 0 : cards.length);
  return cards.toSorted((a, b) => a.RANK + last(a) - b.RANK - last(b));
}

export const creditLevels = ['Excellent', 'Good', 'Fair', 'Bad', 'No Credit'] as const;
export type CreditLevel = (typeof creditLevels)[number];

/** Whether people with this credit level can get the card. */
export function takes({ card }: BestOfProduct, credit: CreditLevel): boolean {
  const level = credit === 'No Credit' ? 'Limited History' : credit;
  return card !== undefined && new CreditCard(card).getMinCreditTexts().includes(level);
}

const needs_by_credit: Record<CreditLevel, readonly string[]> = {
  Excellent: ['Rewards', 'Balance Transfers', 'New Purchases', 'Business'],
  Good: ['Rewards', 'Balance Transfers', 'New Purchases', 'Business'],
  Fair: ['Rewards', 'No Annual Fee', 'Student', 'Business'],
  Bad: ['secured', 'unsecured'],
  'No Credit': ['Rewards', 'No Annual Fee', 'Student', 'Business'],
};
/** The needs to choose from at this credit level. */
export const needsOf = (credit: CreditLevel): readonly string[] => needs_by_credit[credit];

/**
 * The cards for a need, best first. If nobody with this credit level can get any of them, the best card of another
 * need.
 */
export function findCards(
  groups: BestCardGroups,
  credit: CreditLevel,
  need: string,
): { cards: BestOfProduct[]; no_result: boolean } {
  const open = (name: string): BestOfProduct[] =>
    (groups[name]?.cards ?? []).filter((product) => takes(product, credit));
  const cards = open(need);
  if (cards.length) return { cards, no_result: false };
  const others = [...needsOf(credit), ...Object.keys(groups)].flatMap(open);
  return { cards: others.slice(0, 1), no_result: true };
}
