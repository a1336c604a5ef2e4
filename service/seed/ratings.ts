import { monthFromNow } from '../core/clock.ts';

export interface RatingSeed {
  /** The stars that the member gave, by product or company. */
  ratings: Record<string, number>;
  /** When, what they wrote, and about which of the company's products. A `newer` one waits until they have chosen. */
  reviews: Record<string, WrittenReview & { newer?: WrittenReview & { text: string; rtg: number } }>;
}

interface WrittenReview {
  date: string;
  text?: string;
  dept?: string;
}

export const seedRatings = (): RatingSeed => ({
  ratings: { 'harbor-rewards-card': 4 },
  reviews: {
    'harbor-rewards-card': {
      date: monthFromNow(-3),
      text: 'The points are worth it, and they told me before the first payment was due.',
    },
  },
});
