import type { CardRecord } from './cards.ts';

/** The figures behind the holiday budget, in whole dollars. The income is for a year. */
export interface HolidayInputs {
  income: number;
  monthlyExpenses: number;
  savings: number;
}

/** Inputs are null until they are known. */
export interface HolidayBudget extends Record<keyof HolidayInputs, number | null> {
  /** Title, budget in dollars, and an explanation as markup. */
  message1: string;
  message2: string;
  message3: string;
  /** The inputs were confirmed, now or earlier this season. */
  holidayInputsUpdated: boolean;
}

/** A card that helps to pay for presents, with its heading. */
export interface HolidayCard {
  name: string;
  cardId: string;
  card: CardRecord;
}

export interface HolidayCalls {
  /**
   * The budget is calculated from what is known, and from the inputs that the member has changed. With `confirmed`, all
   * inputs are saved if whoever sends them may edit the account.
   */
  'holidaycalculator-calculate': { data: Partial<HolidayInputs> & { confirmed?: true }; answer: HolidayBudget };
  'holidaycalculator-get-alert': {
    answer: {
      timeframe: number;
      /** The account's score today; null if there is none. */
      creditScoreFrom: number | null;
      creditScoreTo: number;
      creditLimitAmount: number;
    }[];
  };
  'get-holiday-cards': { answer: HolidayCard[] };
}
