/*
 * Puts together what is shown about the ratings of an institution: a summary, its written reviews
 * in pages, and the comments below them. Nothing is stored here: each call joins the sample
 * ratings and texts with what members have entered in `state`, so a change there shows in the next
 * answer. `reviewsOf` joins the written reviews for both the page and the summary. The summary
 * also counts ratings without a text and those from elsewhere.
 */
import type {
  PostRecord,
  RatingSummary,
  ReviewRecord,
  ReviewSort,
  ReviewsPage,
  StarCounts,
} from '../contract/ratings.ts';
import { dayFromNow, showDay } from './clock.ts';
import { postRecord, publicName } from './posts.ts';
import type { KeptComment, KeptPost } from './seed/community.ts';
import { type Institution, institutions, isPerson } from './seed/institutions.ts';
import { officialReplies, ratedElsewhere, reviewers, reviewTexts } from './seed/review-texts.ts';
import { type Member, state } from './state.ts';

const perPage = 5;
export const commentsAtFirst = 2;

export interface KeptReview extends KeptPost {
  rating: number;
  dept?: string;
}

/**
 * Each character is one rating: "553" gives 5, 5 and 3. A missing text gives none.
 */
const digits = (text = ''): number[] => [...text].map(Number);

/** Each rating of an institution gets the next text for its stars; once these are used up, it has none. */
function seeded(one: Institution): KeptReview[] {
  const texts = reviewTexts[isPerson(one) ? 'person' : 'company'];
  const used: Record<number, number> = {};
  return one.stars.flatMap((rating, i) => {
    // For stars 5, 4, 5, the third rating has turn 2 among the fives, and so takes the second text
    // for five stars.
    const turn = (used[rating] = (used[rating] ?? 0) + 1);
    const text = texts[rating]?.[turn - 1];
    const author = reviewers[(one.id + i) % reviewers.length] ?? '';
    // The id has the position among all ratings, not among the texts, so numbers can be skipped.
    return text ? [{ id: `r${one.id}-${i + 1}`, author, rating, text, day: dayFromNow(-12 - 43 * i) }] : [];
  });
}

const institutionOf = (pid: string): Institution | undefined => institutions.find(({ id }) => String(id) === pid);

/**
 * It doesn't depend on the text or the day, so comments stay below a review that is rewritten.
 */
export const reviewId = ({ signon }: Member, pid: string): string => `${signon.id}-${pid}`;

export function reviewOf(member: Member, pid: string): KeptReview | undefined {
  const { date, text, dept } = member.reviews[pid] ?? {};
  const rating = member.ratings[pid];
  // A rating without a text isn't a review. It counts only in the summary.
  if (!text || !date || !rating) return undefined;
  return {
    id: reviewId(member, pid),
    author: publicName(member),
    member: member.privateId,
    text,
    day: date,
    rating,
    dept,
  };
}

function reviewsOf(pid: string): KeptReview[] {
  const institution = institutionOf(pid);
  return [
    ...state.members.flatMap((member) => reviewOf(member, pid) ?? []),
    ...(institution ? seeded(institution) : []),
  ];
}

/** Wherever a rating shows, it comes from here. */
export function ratingSummary(pid: string): RatingSummary {
  const institution = institutionOf(pid);
  const elsewhere = digits(institution && ratedElsewhere[institution.name]);
  // Every written review has its rating in this list, too, so `ratings_only` can't fall below
  // zero.
  const own = [...(institution?.stars ?? []), ...state.members.flatMap(({ ratings }) => ratings[pid] ?? [])];
  const all = [...own, ...elsewhere];
  const written = reviewsOf(pid);
  const count = (stars: number): number => all.filter((one) => one === stars).length;
  const days = written.map(({ day }) => day).sort();
  return {
    overall: all.length ? Math.round((all.reduce((sum, one) => sum + one, 0) / all.length) * 100) / 100 : 0,
    total: all.length,
    stars: Object.fromEntries([1, 2, 3, 4, 5].map((stars) => [`r${stars}`, count(stars)])) as StarCounts,
    ratings_only: own.length - written.length,
    external_only: elsewhere.length,
    last_updated: days.length ? showDay(days.at(-1) ?? '') : '',
  };
}

/** The oldest first. */
export function commentsBelow(review: string): KeptComment[] {
  const [, id, place] = /^r(\d+)-(\d+)$/.exec(review) ?? [];
  // Only the review of the first rating can have an official reply: "r7-1", but not "r7-2".
  const institution = id && place === '1' ? institutionOf(id) : undefined;
  const reply = institution && officialReplies[institution.name];
  const official = reply
    ? [{ id: `o${id}`, below: review, author: institution.name, text: reply, day: dayFromNow(-10) }]
    : [];
  return [...official, ...state.community.comments.filter(({ below }) => below === review)];
}

export const commentRecords = (review: string, from: number, to: number, reading?: Member): PostRecord[] =>
  commentsBelow(review)
    .slice(from, to)
    .map((comment) => postRecord(comment, reading));

export const reviewRecord = (review: KeptReview, reading?: Member): ReviewRecord => ({
  ...postRecord(review, reading),
  rating: review.rating,
  department: review.dept,
  comments: commentRecords(review.id, 0, commentsAtFirst, reading),
  total_comments: commentsBelow(review.id).length,
});

/**
 * Equal ratings are ordered by day, the newest first.
 */
const order: Record<ReviewSort, (a: KeptReview, b: KeptReview) => number> = {
  Newest: (a, b) => b.day.localeCompare(a.day),
  Highest: (a, b) => b.rating - a.rating || b.day.localeCompare(a.day),
  Lowest: (a, b) => a.rating - b.rating || b.day.localeCompare(a.day),
};

export function reviewsPage(pid: string, reading?: Member, page = 1, sort: ReviewSort = 'Newest'): ReviewsPage {
  // Sorting in place is fine, as `reviewsOf` makes a new list each time. Pages count from 1: page
  // 2 has the reviews at 5 to 9, and a page after the last is empty.
  const all = reviewsOf(pid).sort(order[sort] ?? order.Newest);
  return {
    summary: ratingSummary(pid),
    reviews: all.slice((page - 1) * perPage, page * perPage).map((review) => reviewRecord(review, reading)),
    page,
    pages: Math.max(1, Math.ceil(all.length / perPage)),
  };
}
