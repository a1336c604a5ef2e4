export interface MyReview {
  /** Stars; null when there are none yet. */
  rtg: number | null;
  /** "YYYY-MM-DD", of the newest change. */
  date?: string;
  text?: string;
}

/** Stars that members give to products and companies. One member has one rating of each, with or without a text. */
export interface RatingCalls {
  'get-my-rating': { data: { pid: string }; answer: MyReview };
  /** The text of an earlier review stays. */
  'rate-item': { data: { pid: string; rtg: number }; answer: object };
}
