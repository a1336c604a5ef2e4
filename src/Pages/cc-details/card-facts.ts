import type { CreditCard } from '../../shared/cards/credit-card';
import { type Term, termsOf } from '../../shared/cards/card-terms';
import type { Score } from '../../shared/cards/rating-bars';

/** A line of the card's terms. `tooltip` is its key in the glossary. */
export interface Fact {
  title: string;
  /** May contain markup. */
  value: string;
  tooltip: string;
}

const terms: Record<string, string> = {
  'Rewards Rate': 'card_rewards-rate',
  'Bonus Offer': 'card_bonus',
  'Purchase Intro APR': 'card_intro-apr',
  'Transfer Intro APR': 'card_transfer-apr',
  'Regular APR': 'card_apr',
  'Annual Fee': 'card_annual-fee',
  'Monthly Fee': 'card_monthly-fee',
  'One-Time Fees': 'card_setup-fee',
};

const factOf = ({ label, value }: Term): Fact => ({ title: label, value, tooltip: terms[label] ?? '' });

/** The most important terms for this kind of card. Whether it is a charge or secured card is shown in `addlInfo`. */
export function keyTerms(card: CreditCard): Fact[] {
  const fee: Fact[] = card.hasBtIntroApr()
    ? [{ title: 'Balance Transfer Fee', value: card.getBtFee(true), tooltip: 'card_transfer-fee' }]
    : [];
  return termsOf(card)
    .filter(({ label }) => label !== 'Charge Card' && label !== 'Secured Card')
    .flatMap((term) => (term.label === 'Transfer Intro APR' ? [factOf(term), ...fee] : [factOf(term)]));
}

const kinds = [
  ['isPrepaid', 'Prepaid card'],
  ['isChargeCard', 'Charge card'],
  ['isSecured', 'Secured card'],
] as const;

/** Less important terms. */
export function addlInfo(card: CreditCard): Fact[] {
  const kind = kinds.find(([is]) => card[is]())?.[1] ?? 'Credit card';
  const credit = card.isPrepaid()
    ? []
    : [
        { title: 'Minimum Credit', value: card.getMinCreditRequired(), tooltip: 'card_min-credit' },
        { title: 'Minimum Credit Score', value: card.getMinimumCreditScore(), tooltip: '' },
      ];
  return [
    { title: 'Card Type', value: kind, tooltip: '' },
    ...credit,
    { title: 'Foreign Transaction Fee', value: card.getForeignFee(), tooltip: 'card_foreign-fee' },
  ];
}

/** Our rating of the card by purpose. */
export function needScores(card: CreditCard): Score[] {
  return Object.entries(card.getConvertedRatingsInfoStrAsObj())
    .filter(([need, { total }]) => need && need !== 'all' && Number(total))
    .map(([label, { total }]) => ({ label, value: Number(total) }));
}

/** The possessive of a name in markup: "Acme&apos;s", "Acme Cards&apos;". "Acme&reg;" stays as it is. */
export function possessive(name: string): string {
  if (name.endsWith('&reg;')) return name;
  return name + (/s$/i.test(name) ? '&apos;' : '&apos;s');
}
