/*
 * Turns a saved card's brand and last four digits into a label to show and a text to read aloud.
 */
import type { SavedCard } from '../../../../contract/checkout.ts';

type Named = Pick<SavedCard, 'brand' | 'last4'>;

const brands: Record<string, string> = {
  visa: 'Visa',
  mastercard: 'Mastercard',
  amex: 'American Express',
  discover: 'Discover',
};

/**
 * A brand that isn't in the table still gets a name: "jcb" with 1234 is shown as "Card •••• 1234".
 */
const brandName = ({ brand }: Named): string => brands[brand] ?? 'Card';

export const cardName = (card: Named): string => `${brandName(card)} •••• ${card.last4}`;

/** The name of a card for screen readers. */
export const spokenCard = (card: Named): string => `${brandName(card)} ending in ${card.last4}`;
