import type { CardRecord } from './cards.ts';
import type { ImprovementAlertRecord } from './programme.ts';

/** Cards that answer one need, the best match first. */
export interface CardGroup {
  title: string;
  /** For the menu of the groups. */
  short_title: string;
  type: string;
  need: string;
  /** Where more of them are, below "/credit-cards/". */
  link: string;
  message?: string;
  cards: CardRecord[];
  /** In place of cards: those that would cost less than one of the member's. */
  parsedAlerts?: ImprovementAlertRecord[];
}

export interface MarketplaceCalls {
  /** The member isn't offered it again; with `lender` none of its issuer's cards. */
  'dismiss-card-offer': { data: { cardId: string; lender?: boolean }; answer: object };
  /** `preapproved`: lenders have said yes, or chosen the member. */
  get_cards_needs: { answer: { preapproved: CardRecord[]; groups: CardGroup[]; savings: ImprovementAlertRecord[] } };
}
