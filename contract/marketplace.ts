import type { CardRecord } from './cards.ts';
import type { ImprovementAlertRecord } from './programme.ts';

/** Cards for one need, the best match first. */
export interface CardGroup {
  title: string;
  /** The name of the group in the menu. */
  short_title: string;
  type: string;
  need: string;
  /** The part of the address after "/credit-cards/" where there are more cards of this kind. */
  link: string;
  message?: string;
  cards: CardRecord[];
  /** Shown instead of `cards`: savings alerts about cards that would cost less than one of the member's. */
  parsedAlerts?: ImprovementAlertRecord[];
}

export interface MarketplaceCalls {
  /** The card isn't offered to the member again. With `lender`, none of its issuer's cards are. */
  'dismiss-card-offer': { data: { cardId: string; lender?: boolean }; answer: object };
  /** `preapproved`: cards for which a lender has approved or selected the member. */
  get_cards_needs: { answer: { preapproved: CardRecord[]; groups: CardGroup[]; savings: ImprovementAlertRecord[] } };
}
