export interface RatingSeed {
  /** The stars that the member gave, by product or company. */
  ratings: Record<string, number>;
}

export const seedRatings = (): RatingSeed => ({ ratings: {} });
