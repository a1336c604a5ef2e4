import type { CardRecord } from './cards.ts';

/** What the budget is worked out from. Whole dollars; the income is a year's. */
export interface HolidayInputs {
  income: number;
  monthlyExpenses: number;
  savings: number;
}

export interface HolidayBudget extends HolidayInputs {
  /** Title, budget in dollars, and an explanation as markup. */
  message1: string;
  message2: string;
  message3: string;
  /** The member has confirmed the inputs this season. */
  holidayInputsUpdated: boolean;
}

/** A card that helps with the presents, under its heading. */
export interface HolidayCard {
  name: string;
  cardId: string;
  card: CardRecord;
}

export interface HolidayCalls {
  /** With inputs they are kept, and the budget follows them. */
  'holidaycalculator-calculate': { data: Partial<HolidayInputs>; answer: HolidayBudget };
  'holidaycalculator-get-alert': {
    answer: { timeframe: number; creditScoreTo: number; creditLimitAmount: number }[];
  };
  'get-holiday-cards': { answer: HolidayCard[] };
}
