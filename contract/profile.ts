import type { PlanCode } from './plans.ts';
import type { Notice } from './session.ts';
import type { EmailRecord } from './settings.ts';

export interface Profile {
  id: string;
  firstName: string;
  lastName: string;
  /** The primary one of `emails`. */
  email: string;
  emails: EmailRecord[];
  /** Digits, enciphered on their way; empty without a number. */
  phoneNumber: string;
  phoneNumberVerified: boolean;
  /** The number on file can't be used. */
  invalidPhoneNumber: boolean;
  /** It doesn't take our texts until it has sent us START. */
  smsOptedOut: boolean;
  age: number | null;
  /** May see where the account was signed in to. */
  hasSecurityCenter: boolean;
  registrationStatus: string;
  creditStanding: string;
  vantageScore: number | null;
  /** As in the sign-on record. */
  notice: Notice | null;
  /** What offers depend on, in dollars: a year's income, and what a month costs. null where the member hasn't said. */
  income: number | null;
  monthlyExpenses: number | null;
  monthlyRent: number | null;
  ownHome: boolean;
  simulationAvailable: boolean;
  userPlan: PlanCode;
  /** The timeline has yet to be introduced to the member. */
  timelineOverlayFlag: boolean;
  /** "MultipleCreditFiles" when what the bureau reports may be about several people. */
  timelineCreditScoreFlag: string;
}

export interface ProfileCalls {
  'get-profile': { answer: Profile };
  /** The income goes back as it was; 0 without one. */
  'update-income-with-expenses': {
    data: { AnnualIncome: number; MonthlyExpenses: number; OwnHome: boolean; MonthlyRent: number | null };
    answer: object;
  };
  /** What the member said of their expenses still holds. */
  'confirm-income-time': { answer: object };
}
