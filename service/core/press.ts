import { daysBetween, shiftDays } from '../../contract/days.ts';
import { beganAt, beganOn, dayFromNow } from './clock.ts';

interface Article<T> {
  story: T;
  /** How often the story has appeared before: 0 for the article from when the sample began. */
  round: number;
  published: number;
}

/**
 * The articles of today, the newest first. `stories` are those from when the sample began, and `ageOf` tells how
 * many hours old they were. Each later day brings `daily` new articles, which repeat the oldest stories.
 */
export function articlesOf<T>(stories: readonly T[], ageOf: (story: T) => number, daily: number): Article<T>[] {
  const first = beganOn();
  const later = Math.max(0, daysBetween(first, dayFromNow(0))) * daily;
  return stories.flatMap((_, place) => {
    const number = later - place;
    const story = stories.at(number > 0 ? -1 - ((number - 1) % stories.length) : -number);
    if (!story) return [];
    if (number <= 0) return { story, round: 0, published: beganAt() - ageOf(story) * 3_600_000 };
    const day = shiftDays(first, Math.ceil(number / daily));
    return { story, round: Math.ceil(number / stories.length), published: Date.parse(`${day}T00:00`) };
  });
}
