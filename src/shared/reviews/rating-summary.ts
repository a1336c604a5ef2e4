import type { RatingSummary } from '../../../contract/ratings.ts';
import { counted, cutTo } from '../util/numbers';

/** Cut off instead of rounded, so that 3.96 doesn't show as 4.0. */
export const overallText = (overall: number): string => cutTo(overall, 1).toFixed(1);

export interface RatingBar {
  idx: number;
  value: number;
  perc: string;
}

/** One bar for each number of stars, starting with five. */
export const ratingBars = ({ stars, total }: Pick<RatingSummary, 'stars' | 'total'>): RatingBar[] =>
  ([5, 4, 3, 2, 1] as const).map((idx) => {
    const value = total ? Math.round((100 * stars[`r${idx}`]) / total) : 0;
    return { idx, value, perc: `${value}%` };
  });

export function totalText({ total, external_only }: RatingSummary): string {
  const from = external_only
    ? external_only === total
      ? ' from across the web'
      : ' from Quillfin and across the web'
    : '';
  return counted(total, 'review') + from;
}

/** Ratings that count for the average, but aren't in the list of reviews. */
export function othersText({ ratings_only, external_only, old_reviews }: RatingSummary): string[] {
  return [
    ratings_only && `+ ${counted(ratings_only, 'Quillfin user')} submitted a rating without writing a full review`,
    external_only && `+ ${counted(external_only, 'rating')} from across the web`,
    old_reviews && `+ ${counted(old_reviews, 'older Quillfin review')} (not shown for brevity)`,
  ].filter((line) => typeof line === 'string');
}
