import type { AlertContent } from '../../../contract/programme.ts';
import type { TradelineRecord } from '../../../contract/report.ts';

/** Reasons to which the card reacts in a special way. */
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
  AGREEMENT: 'agreement',
  LATER: 'later',
  OTHER: 'other',
} as const;
export type DismissReason = (typeof DismissReasons)[keyof typeof DismissReasons];

/** Why a member dismisses an alert. `act` is empty if the reason only has to be sent. */
export interface Dismissal {
  act: DismissReason | '';
  reason: string;
  /** The member's own card that is better, or the recommended card that they already have. */
  card?: TradelineRecord;
  /** The dollars that future suggestions must save. */
  minSavings?: number;
}

/** Finds the reaction to a reason by its text. The first entry whose words it contains is used. */
const acts: [words: string, act: DismissReason][] = [
  ['Remind me later', DismissReasons.LATER],
  ['afford', DismissReasons.EDIT_MONTHLY],
  ['Other', DismissReasons.OTHER],
  ['already paying', DismissReasons.PAYING],
  ['agreement', DismissReasons.AGREEMENT],
  ['Not enough credit', DismissReasons.LOW_RISE],
  ['Not enough savings', DismissReasons.LOW_SAVINGS],
  ["I don't like this card", DismissReasons.DISLIKE],
  ['I already have this card', DismissReasons.IN_WALLET],
  ['I already applied', DismissReasons.APPLIED],
  ['I pay my cards in full each month', DismissReasons.PIF],
  ["I don't pay all of these cards in full", DismissReasons.PIF],
  ['My current card is better', DismissReasons.BETTER],
];

/** The service sends the reasons as a list, or as an object whose values are the texts. */
export function dismissalsOf({ extraInformation: { dismissOptions = [] } }: AlertContent): Dismissal[] {
  const texts = Array.isArray(dismissOptions) ? dismissOptions.map(({ text }) => text) : Object.values(dismissOptions);
  return texts.map((reason) => ({ act: acts.find(([words]) => reason.includes(words))?.[1] ?? '', reason }));
}

/** The amounts to choose from for members who want to save more than this. There is always at least one. */
export function savingsAbove(dollars: number): number[] {
  const more = [100, 200, 300, 400, 500].filter((amount) => amount > dollars);
  return more.length ? more : [Math.floor(dollars / 100 + 1) * 100];
}
