import type { AlertContent } from '../../../contract/programme.ts';
import type { TradelineRecord } from '../../../contract/report.ts';

/** What a card does more than note the reason. */
export const DismissReasons = {
  DISLIKE: 'dislike',
  APPLIED: 'applied',
  APPLIED_APPROVED: 'applied-approved',
  APPLIED_DENIED: 'applied-denied',
  APPLIED_UNKNOWN: 'applied-unknown',
  PIF: 'pay-in-full',
  EDIT_MONTHLY: 'edit-monthly',
  BETTER: 'better',
  BETTER_CANCELED: 'better-canceled',
  IN_WALLET: 'in-wallet',
  LOW_SAVINGS: 'low-savings',
  LOW_RISE: 'low-rise',
  PAYING: 'paying',
  LATER: 'later',
  OTHER: 'other',
} as const;
export type DismissReason = (typeof DismissReasons)[keyof typeof DismissReasons];

/** Why a member doesn't want an alert. `act` is empty where the reason says it all. */
export interface Dismissal {
  act: DismissReason | '';
  reason: string;
  /** The one of their cards that is better, or that they have already. */
  card?: TradelineRecord;
  /** Dollars that a suggestion has to save them. */
  minSavings?: number;
}

const acts: Record<string, DismissReason> = {
  "I don't like this card": DismissReasons.DISLIKE,
  'I already have this card': DismissReasons.IN_WALLET,
  'I already applied': DismissReasons.APPLIED,
  'I pay my cards in full each month': DismissReasons.PIF,
  "I don't pay all of these cards in full": DismissReasons.PIF,
  'My monthly payment is different': DismissReasons.EDIT_MONTHLY,
  'My current card is better': DismissReasons.BETTER,
  'Not enough savings': DismissReasons.LOW_SAVINGS,
  'Not enough credit score improvement': DismissReasons.LOW_RISE,
  "I'm already paying it off": DismissReasons.PAYING,
  'Remind me later': DismissReasons.LATER,
  Other: DismissReasons.OTHER,
};

/** The service lists the reasons, or names them by their values. */
export function dismissalsOf({ extraInformation: { dismissOptions = [] } }: AlertContent): Dismissal[] {
  const texts = Array.isArray(dismissOptions) ? dismissOptions.map(({ text }) => text) : Object.values(dismissOptions);
  return texts.map((reason) => ({ act: acts[reason] ?? '', reason }));
}

/** What to choose from who wants to save more than so many dollars. The last of them stands for all that is more, too. */
export function savingsAbove(dollars: number): number[] {
  const more = [100, 200, 300, 400, 500].filter((amount) => amount > dollars);
  return more.length ? more : [Math.floor(dollars / 100 + 1) * 100];
}
