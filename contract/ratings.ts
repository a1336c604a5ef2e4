/** Stars that members give to products and companies. One member has one rating of each, with or without a text. */
export interface RatingCalls {
  'get-my-rating': { data: { pid: string }; answer: { rtg: number | null } };
  /** The text of an earlier review stays. */
  'rate-item': { data: { pid: string; rtg: number }; answer: object };
}
