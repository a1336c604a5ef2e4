import { monthFromNow } from '../core/clock.ts';
import type { AccountSeed } from './people.ts';

export interface RatingSeed {
  /** The member's stars, by product or company. */
  ratings: Record<string, number>;
  /**
   * For each review the day, the text, and the company's product that it is about. A `newer` review waits until the
   * member has chosen between the two.
   */
  reviews: Record<string, WrittenReview & { newer?: WrittenReview & { text: string; rtg: number } }>;
}

interface WrittenReview {
  date: string;
  text?: string;
  dept?: string;
}

/** Whoever has just signed up hasn't reviewed anything yet. */
export const seedRatings = ({ signon }: AccountSeed): RatingSeed =>
  signon.full
    ? {
        ratings: { 'northstar-cash-card': 4 },
        reviews: {
          'northstar-cash-card': {
            date: monthFromNow(-3),
            text: 'The cash back is worth it, and they told me before the first payment was due.',
          },
        },
      }
    : { ratings: {}, reviews: {} };
