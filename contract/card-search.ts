import type { CardRecord } from './cards.ts';

/** A card as the search knows it: its filters ask for more than an offer shows. Texts can name several things. */
export interface SearchCard extends CardRecord {
  /** Whom it is for: "Personal", "Business", "Student". */
  FAKE_CARD_CLASSIFICATION?: string;
  /** "VISA", or "Store Card" for one that only its store takes. */
  NETWORK?: string;
  /** The search knows the large issuers by a number. -1: another one. */
  ISSUER_CODE?: number;
  REWARD_REDEMPTION?: string;
  REWARDS_EXTRA_ON?: string;
  AFFINITY?: string;
  /** The member's own picture can be on it. */
  ANY_IMAGE_ALLOWED?: boolean;
  EMV_CHIP?: string;
}

export interface CardSearchCalls {
  'cards/search': { answer: { cards: SearchCard[] } };
  /** By product ids, with "," between them: "382c". */
  'get-cc-data': { data: { pid: string }; answer: { cards: CardRecord[] } };
}
