import type { PlanCode } from './plans.ts';
import type { Notice } from './session.ts';
import type { EmailRecord } from './settings.ts';

export interface Profile {
  id: string;
  firstName: string;
  lastName: string;
  /** The primary address in `emails`. */
  email: string;
  emails: EmailRecord[];
  /** Digits, enciphered on their way; empty without a number. */
  phoneNumber: string;
  phoneNumberVerified: boolean;
  /** The number on file can't be used. */
  invalidPhoneNumber: boolean;
  /** The number doesn't receive our texts until the member has texted START to us. */
  smsOptedOut: boolean;
  age: number | null;
  /** The member can see where their account was signed in to. */
  hasSecurityCenter: boolean;
  registrationStatus: string;
  /** How many days it takes until the member can go on with the sign-up. */
  daysToWait: number;
  creditStanding: string;
  vantageScore: number | null;
  /** The same notice as in the sign-on record. */
  notice: Notice | null;
  /**
   * What offers depend on, in dollars: the yearly income and the monthly expenses. null if the member hasn't entered
   * them.
   */
  income: number | null;
  monthlyExpenses: number | null;
  monthlyRent: number | null;
  ownHome: boolean | null;
  /** The member has told us of an accident in the past three years. */
  hadAccident: boolean;
  simulationAvailable: boolean;
  /** Like all of the profile, this is about the account that the member looks at. */
  userPlan: PlanCode;
  /** The timeline hasn't been introduced to the member yet. */
  timelineOverlayFlag: boolean;
  /** "MultipleCreditFiles" if the bureau may have mixed up several people. */
  timelineCreditScoreFlag: string;
}

export interface ProfileCalls {
  'get-profile': { answer: Profile };
  /** What the member didn't change is left out. */
  'update-income-with-expenses': {
    data: { MonthlyExpenses: number; OwnHome?: boolean; MonthlyRent?: number | null };
    answer: object;
  };
  /** The member confirms that their expenses are still the same. */
  'confirm-income-time': { answer: object };
  /** The member has looked at the quotes for their car, and with them at their insurance score. */
  'see-insurance-score': { answer: object };
}
