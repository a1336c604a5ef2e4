import type { CardRecord } from './cards.ts';

/** A card with the further facts that the search can filter by. A text can contain several values. */
export interface SearchCard extends CardRecord {
  /** The people for whom the card is made: "Personal", "Business", "Student". */
  FAKE_CARD_CLASSIFICATION?: string;
  /** "VISA", or "Store Card" for a card that only its own store accepts. */
  NETWORK?: string;
  /** The number of a large issuer in the search filters; -1 for any other issuer. */
  ISSUER_CODE?: number;
  REWARD_REDEMPTION?: string;
  REWARDS_EXTRA_ON?: string;
  AFFINITY?: string;
  /** The card can carry the member's own picture. */
  ANY_IMAGE_ALLOWED?: boolean;
  EMV_CHIP?: string;
}

export interface CardSearchCalls {
  'cards/search': { answer: { cards: SearchCard[] } };
  /** `pid` is one product id or several, separated by commas: "382c". */
  'get-cc-data': { data: { pid: string }; answer: { cards: CardRecord[] } };
}
