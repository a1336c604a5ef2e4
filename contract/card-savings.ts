import type { CardRecord } from './cards.ts';

/** What a card is used for. Each kind of spending can have its own earn rate. */
export type SpendingKind = 'Gas' | 'Travel' | 'Grocery' | 'Restaurant' | 'Other';

/**
 * Facts about a card that the credit report lacks and the member knows. Fees and spending are in dollars, earn rates in
 * cents for each dollar spent.
 */
export type CardTerms = {
  annualFee?: number | null;
  monthlyFee?: number | null;
  /** "Cash Back", "Points", "Miles" or "None". */
  rewardsType?: string;
  earnRateBase?: number | null;
  earnRateMax?: number | null;
  higherRewards?: boolean;
  /** Its categories change each quarter. */
  rotatingCategories?: boolean;
  hotelAffinity?: boolean;
  affinityCompany?: string;
  cardIssuer?: string;
  /** It is a secured card. */
  vaLoan?: boolean;
  cardName?: string;
  /** The total for all kinds of spending. */
  monthlySpending?: number | null;
} & Partial<Record<`monthlySpending${SpendingKind}` | `earnRate${Exclude<SpendingKind, 'Other'>}`, number | null>>;

/** A year of a comparison, in dollars. */
export interface SavingsYear {
  year: number;
  interest: number;
  fees: number;
  rewards: number;
  /** What is still owed at the end of the year. */
  balance: number;
}

/** What a card costs and earns until the end of the comparison, in dollars. */
export interface CardFigures {
  /** Yearly and monthly fees. */
  totalMembershipFees: number;
  totalInterest: number;
  balanceTransferFeeAmount: number;
  /** The sum of the next two fields. */
  rewards: number;
  rewardsBonus: number;
  ongoingRewards: number;
  /** Below 0 if the rewards are worth more than the costs. */
  totalCost: number;
  /** The month of the comparison in which today's balance is paid off; 0 if there is none. */
  payoffMonth: number;
  amortizationTable: SavingsYear[];
  monthlyRewards: number;
  /** The monthly rewards for each kind of spending. */
  monthlyRewardsBy: Record<SpendingKind, number>;
}

export interface SavingsPick {
  savingsHeading: string;
  savingsText: string;
  userCard: CardFigures;
  recommendedCard: CardFigures & { creditCardData: CardRecord; cardSavings: number };
  parameters: { monthlySpending: number; monthlySpendingBy: Record<SpendingKind, number> };
  /**
   * The comparison ends once the balance is paid off. It is false if the member buys anything with the card: then it
   * covers two years. It is the same for all offers.
   */
  untilPayoff: boolean;
  assumptions: string[];
}

/** Everything about one alert. The best card comes first. */
export interface SavingsAlertContent {
  uuid: string;
  alertType: string;
  /** The same values as in the alerts of the programme. */
  alertStatus: string;
  /** The id of the member's card, and its names. */
  tradeLineLogicalId: string;
  creditorName: string;
  accountName: string;
  /** Markup: `data-action="GO_TO_CARD"` marks the link to the member's card. */
  detailedCalculationsHeading: string;
  recommendations: SavingsPick[];
}

/** The summary of the savings that comes with the alert itself. */
export interface CardSavings {
  cardId: string;
  cardSavings: number;
  /** The member's card. */
  tradeLine: { tradeLineLogicalId: string; accountName: string };
  userCard: CardFigures;
  recommendedCard: CardFigures;
  untilPayoff: boolean;
}

export interface CardSavingsCalls {
  /** `body` is the content as JSON. It is missing when the alert no longer applies. */
  get_inside_alert: {
    data: { Request: { AlertUUID: string; AlertType: 'CreditCardSavings' } };
    answer: { appMessage?: { body: string } };
  };
  /** Names of cards that contain the typed text. */
  'GET /home/get-card': { data: { key: string }; answer: { items?: string[] } };
}
