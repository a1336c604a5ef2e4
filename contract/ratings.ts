export interface MyReview {
  /** The id of the review, by which others can be led to it. */
  id?: string;
  /** Stars; null when there are none yet. */
  rtg: number | null;
  /** The day of the latest change: "YYYY-MM-DD". */
  date?: string;
  text?: string;
  /** The product of the company that the review is about. */
  dept?: string;
  /** There is a newer review, and the member hasn't decided yet which of the two counts. */
  conflict?: true;
}

/** One of two reviews that the member wrote about the same thing. */
export interface ReviewVersion {
  /** Stars. */
  RATING: number;
  text: string;
  dept?: string;
  datetime_txt: string;
}

/** A review, a question, or a comment below one of them. `content` may have markup. */
export interface PostRecord {
  id: string;
  author: string;
  /** The address of their profile, if they have one. */
  author_url?: string;
  content: string;
  /** "YYYY-MM-DD". */
  datetime: string;
  datetime_txt: string;
  is_owned_by_loggedin_user: boolean;
}

export interface ReviewRecord extends PostRecord {
  rating: number;
  /** The company itself wrote this. */
  is_official?: boolean;
  /** The company's product that the review is about, and the page of that product. */
  department?: string;
  department_link?: string;
  /** The first comments, the oldest first. */
  comments: PostRecord[];
  total_comments: number;
}

export type StarCounts = Record<'r1' | 'r2' | 'r3' | 'r4' | 'r5', number>;

export interface RatingSummary {
  /** The average, 0 without a rating. */
  overall: number;
  /** The number of ratings, with and without a text. */
  total: number;
  stars: StarCounts;
  /** Members who rated without writing a text. */
  ratings_only: number;
  /** Ratings on other websites. */
  external_only: number;
  /** Reviews that aren't listed anymore. */
  old_reviews: number;
  last_updated: string;
}

export const reviewSorts = ['Newest', 'Highest', 'Lowest'] as const;
export type ReviewSort = (typeof reviewSorts)[number];

export interface ReviewsPage {
  summary: RatingSummary;
  reviews: ReviewRecord[];
  /** Counts from 1. */
  page: number;
  pages: number;
}

export interface ReviewDraft {
  /** The id of the product or company. */
  pid: string;
  /** If it is empty, the saved text is removed, and only the stars stay. */
  txt: string;
  rtg: number;
  /** Which of the company's products it is about. */
  dept?: string;
  /** With true, the service may suggest a better wording. With false, the text is saved as it is. */
  suggest: boolean;
  /**
   * The text of the member's review when they began to write. If it has changed since, they have to choose between the
   * two.
   */
  before?: string;
}

/** Sent with a refusal when nobody is signed in. The address leads back to what the member was about to do. */
export interface NeedsSignIn {
  redirect: string;
}

/**
 * Stars and reviews that members give to products and companies. Each member has one rating for each of them, with or
 * without a text.
 */
export interface RatingCalls {
  'get-my-rating': { data: { pid: string }; answer: MyReview };
  /** The text of an earlier review stays. */
  'rate-item': { data: { pid: string; rtg: number }; answer: object };
  /** `base_url` is the page of the reviewed product or company. Without the two reviews there is nothing to choose. */
  'get-review-conflict': {
    data: { pid: string };
    answer: { pname: string; base_url: string; oldReview?: ReviewVersion; newReview?: ReviewVersion };
  };
  'solve-review-conflict': { data: { pid: string; keep: 'old' | 'new' }; answer: object };

  /** The review with the id `first` comes first. */
  'Reviews.GetForPage': {
    data: { pid: string; p: number; sort_by: ReviewSort; first?: string };
    answer: ReviewsPage;
  };
  /** `min` means that the stars could be saved without the text. */
  'Reviews.Submit': {
    data: ReviewDraft;
    answer: { review?: ReviewRecord; suggestion?: string; conflict?: true };
    refused: NeedsSignIn & { min: true };
  };
  /** Without a `review_id`, the member hasn't reviewed this company. */
  'Reviews.CheckExisting': { data: { uid: number; pidtype: 'company' }; answer: { review_id?: string } };
  /** `comments`: how many are shown already. */
  'Reviews.GetMoreComments': { data: { rid: string; comments: number }; answer: { comments: PostRecord[] } };
  /** `id`: the comment that this text replaces. */
  'Reviews.SubmitReply': {
    data: { rid: string; id?: string; txt: string };
    answer: { comment: PostRecord };
    refused: NeedsSignIn;
  };
  /** `rid` is the id of the comment. */
  'Reviews.DeleteReply': { data: { rid: string }; answer: object };
}
