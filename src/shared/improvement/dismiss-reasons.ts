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
  AGREEMENT: 'agreement',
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

/** By what a reason says: the first of these words that it holds. */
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

/** The service lists the reasons, or names them by their values. */
export function dismissalsOf({ extraInformation: { dismissOptions = [] } }: AlertContent): Dismissal[] {
  const texts = Array.isArray(dismissOptions) ? dismissOptions.map(({ text }) => text) : Object.values(dismissOptions);
  return texts.map((reason) => ({ act: acts.find(([words]) => reason.includes(words))?.[1] ?? '', reason }));
}

/** What to choose from who wants to save more than so many dollars. The last of them stands for all that is more, too. */
export function savingsAbove(dollars: number): number[] {
  const more = [100, 200, 300, 400, 500].filter((amount) => amount > dollars);
  return more.length ? more : [Math.floor(dollars / 100 + 1) * 100];
}
