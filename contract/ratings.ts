export interface MyReview {
  /** Of what they wrote: others can be led there. */
  id?: string;
  /** Stars; null when there are none yet. */
  rtg: number | null;
  /** "YYYY-MM-DD", of the newest change. */
  date?: string;
  text?: string;
  /** The product of the company that it is about. */
  dept?: string;
  /** There is a newer one, and the member hasn't said yet which of the two counts. */
  conflict?: true;
}

/** One of two reviews that the member wrote of the same thing. */
export interface ReviewVersion {
  /** Stars. */
  RATING: number;
  text: string;
  dept?: string;
  datetime_txt: string;
}

/** What somebody wrote below a review, a question, or as one. `content` may have markup. */
export interface PostRecord {
  id: string;
  author: string;
  /** Their profile, where they have one. */
  author_url?: string;
  content: string;
  /** "YYYY-MM-DD". */
  datetime: string;
  datetime_txt: string;
  is_owned_by_loggedin_user: boolean;
}

export interface ReviewRecord extends PostRecord {
  rating: number;
  /** The company speaks. */
  is_official?: boolean;
  /** The one product of the company that it is about, and the product's page. */
  department?: string;
  department_link?: string;
  /** The first ones, the oldest first. */
  comments: PostRecord[];
  total_comments: number;
}

export type StarCounts = Record<'r1' | 'r2' | 'r3' | 'r4' | 'r5', number>;

export interface RatingSummary {
  /** The average, 0 without a rating. */
  overall: number;
  /** Ratings with a text and without. */
  total: number;
  stars: StarCounts;
  /** Members who rated without writing a text. */
  ratings_only: number;
  /** Ratings on other websites. */
  external_only: number;
  /** Reviews that aren't listed any more. */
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
  /** Of the product or company. */
  pid: string;
  txt: string;
  rtg: number;
  /** Which of the company's products it is about. */
  dept?: string;
  /** The text may come back better worded. With false it is saved as it is. */
  suggest: boolean;
  /** What the member's review said when they began to write. If it says something else by now, they have to choose. */
  before?: string;
}

/** What a refusal for want of a session brings: the address says what the member was about to do. */
export interface NeedsSignIn {
  redirect: string;
}

/** Stars and reviews that members give to products and companies. One member has one rating of each, with or without a text. */
export interface RatingCalls {
  'get-my-rating': { data: { pid: string }; answer: MyReview };
  /** The text of an earlier review stays. */
  'rate-item': { data: { pid: string; rtg: number }; answer: object };
  /** `base_url`: the page of what they are about. Without the two there is nothing to choose. */
  'get-review-conflict': {
    data: { pid: string };
    answer: { pname: string; base_url: string; oldReview?: ReviewVersion; newReview?: ReviewVersion };
  };
  'solve-review-conflict': { data: { pid: string; keep: 'old' | 'new' }; answer: object };

  'Reviews.GetForPage': { data: { pid: string; p: number; sort_by: ReviewSort }; answer: ReviewsPage };
  /** `min`: the stars could be saved without the text. */
  'Reviews.Submit': {
    data: ReviewDraft;
    answer: { review?: ReviewRecord; suggestion?: string; conflict?: true };
    refused: NeedsSignIn & { min: true };
  };
  /** Without a `review_id` the member hasn't written one of this company. */
  'Reviews.CheckExisting': { data: { uid: number; pidtype: 'company' }; answer: { review_id?: string } };
  /** `comments`: how many of them are there already. */
  'Reviews.GetMoreComments': { data: { rid: string; comments: number }; answer: { comments: PostRecord[] } };
  /** `id`: the comment that this text replaces. */
  'Reviews.SubmitReply': {
    data: { rid: string; id?: string; txt: string; requestId: string };
    answer: { comment: PostRecord };
    refused: NeedsSignIn;
  };
  /** `rid` is the comment's. */
  'Reviews.DeleteReply': { data: { rid: string }; answer: object };
}
