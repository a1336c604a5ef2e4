import { counted } from '../../util/numbers';

/** The meaning of one to five stars. */
export const ratingWords = ['Bad', 'Below Average', 'Average', 'Good', 'Excellent'] as const;

const down = (value: number): number => Math.floor(value * 10) / 10;
const up = (value: number): number => Math.ceil(value * 10) / 10;
const nearest = (value: number): number => Math.round(value * 10) / 10;

/** Rounds the figure next to the stars so that it agrees with them: 4.25 shows a quarter of a star, and becomes 4.2. */
export function ratingFigure(rating: number): number {
  const rest = rating - Math.floor(rating);
  if (rest <= 0.12) return Math.round(rating);
  if (rest < 0.38) return down(rating);
  if (rest < 0.4) return up(rating);
  if (rest < 0.63) return nearest(rating);
  if (rest < 0.7) return up(rating);
  if (rest < 0.8) return nearest(rating);
  return rest < 0.88 ? down(rating) : nearest(rating);
}

export type StarFill = 'empty' | 'quarter' | 'half' | 'three-quarter' | 'full';

export function starFills(rating: number): StarFill[] {
  const whole = Math.floor(rating);
  const rest = rating - whole;
  return [0, 1, 2, 3, 4].map((i) => {
    if (i < whole || (i === whole && rest > 0.87)) return 'full';
    if (i > whole || rest <= 0.12) return 'empty';
    if (rest < 0.38) return 'quarter';
    return rest < 0.63 ? 'half' : 'three-quarter';
  });
}

/** The class of a star, which pages use for their styles. Full stars have the same class in both types. */
export const starClass = (fill: StarFill, type: 1 | 2): string =>
  `rv-star-${fill}-${type === 2 && fill !== 'full' ? 'clear' : 'fill'}`;

/** "1 Review", "12,500 Reviews". */
export const reviewCount = (count: number, word = 'Review'): string => counted(count, word);
