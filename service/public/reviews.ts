import type {
  PostRecord,
  RatingSummary,
  ReviewRecord,
  ReviewSort,
  ReviewsPage,
  StarCounts,
} from '../../contract/ratings.ts';
import { shiftDays } from '../../contract/days.ts';
import { beganOn, dayFromNow, showDay } from '../core/clock.ts';
import { departmentsOf } from './departments.ts';
import { postRecord, publicName } from './posts.ts';
import { cardSeeds } from '../seed/cards.ts';
import type { StoredComment, StoredPost } from '../seed/community.ts';
import { type Institution, institutions, isPerson, slugOf } from '../seed/institutions.ts';
import { companies } from '../seed/merchants.ts';
import { officialReplies, ratedElsewhere, reviewers, reviewTexts } from '../seed/review-texts.ts';
import { type Member, state } from '../state.ts';

const perPage = 5;
export const commentsAtFirst = 2;

export interface StoredReview extends StoredPost {
  /** The id of what it is about. */
  pid: string;
  rating: number;
  dept?: string;
}

const digits = (text = ''): number[] => [...text].map(Number);

/** The day that many days before the sample began. */
const dayBefore = (days: number): string => shiftDays(beganOn(), -days);

/** The reviews that existed before any member of the sample wrote one. */
interface Earlier {
  stars: number[];
  written: StoredReview[];
}

/** Gives each rating the next text for its number of stars. When all texts are used, the rest have none. */
function seeded(pid: string, stars: readonly number[], about: keyof typeof reviewTexts): StoredReview[] {
  const used: Record<number, number> = {};
  return stars.flatMap((rating, i) => {
    const turn = (used[rating] = (used[rating] ?? 0) + 1);
    const text = reviewTexts[about][rating]?.[turn - 1];
    const author = reviewers[(Number.parseInt(pid, 10) + i) % reviewers.length] ?? '';
    return text ? [{ id: `r${pid}-${i + 1}`, pid, author, rating, text, day: dayBefore(12 + 43 * i) }] : [];
  });
}

const institutionOf = (pid: string): Institution | undefined => institutions.find(({ id }) => String(id) === pid);

/**
 * Creates star ratings with the given average. All start with five stars. Then the missing stars are taken away, about
 * half of them by ratings with a single star.
 */
function starsFor(average: number, count: number): number[] {
  const missing = Math.round((5 - average) * count);
  const ones = Math.floor(missing / 8);
  const twos = Math.floor(missing / 30);
  const threes = Math.floor(missing / 10);
  const fours = missing - 4 * ones - 3 * twos - 2 * threes;
  const counts = [0, ones, twos, threes, fours, count - ones - twos - threes - fours];
  return counts.flatMap((people, stars) => Array<number>(people).fill(stars));
}

const cards = new Map(cardSeeds.map(({ id, rating, votes }) => [`${id}c`, starsFor(rating, votes)]));
const written_of_cards = [5, 4, 5, 3, 1, 4, 5];

function earlier(pid: string): Earlier {
  const card = cards.get(pid);
  if (card) return { stars: card, written: seeded(pid, written_of_cards, 'card') };
  const institution = institutionOf(pid);
  if (!institution) return { stars: [], written: [] };
  const { stars } = institution;
  return { stars, written: seeded(pid, stars, isPerson(institution) ? 'person' : 'company') };
}

/** The name of what a review is about, and the address of its page. */
export function reviewedAt(pid: string): { pname: string; base_url: string } {
  const institution = institutionOf(pid);
  if (institution) return { pname: institution.name, base_url: `/profile/${slugOf(institution)}` };
  const shop = [...companies.values()].find(({ uid }) => String(uid) === pid);
  if (shop) return { pname: shop.name, base_url: `/profile/${pid}i` };
  const company = state.members.find(({ signon }) => signon.id === pid);
  if (company) return { pname: publicName(company), base_url: `/profile/${pid}i` };
  const card = cardSeeds.find(({ id }) => `${id}c` === pid);
  return card ? { pname: card.name, base_url: `/d/${pid}` } : { pname: '', base_url: '/' };
}

/** Saves the stars. The text of an earlier review stays. */
export function rate(member: Member, pid: string, stars: number): void {
  member.ratings[pid] = stars;
  member.reviews[pid] = { ...member.reviews[pid], date: dayFromNow(0) };
}

/** Removes the stars, unless they belong to a written review. */
export function unrate(member: Member, pid: string): void {
  if (member.reviews[pid]?.text) return;
  const without = <T>(record: Record<string, T>): Record<string, T> =>
    Object.fromEntries(Object.entries(record).filter(([key]) => key !== pid));
  member.ratings = without(member.ratings);
  member.reviews = without(member.reviews);
}

/**
 * Saves a review. Without a text, it is no longer listed, and the comments on it end as well: they answered what it
 * said.
 */
export function keepReview(member: Member, pid: string, review: Member['reviews'][string]): void {
  member.reviews[pid] = review;
  if (review.text) return;
  const { community } = state;
  community.comments = community.comments.filter(({ below }) => below !== reviewId(member, pid));
}

const reviewId = ({ signon }: Member, pid: string): string => `${signon.id}-${pid}`;

export function reviewOf(member: Member, pid: string): StoredReview | undefined {
  const { date, text, dept } = member.reviews[pid] ?? {};
  const rating = member.ratings[pid];
  if (!text || !date || !rating) return undefined;
  return {
    id: reviewId(member, pid),
    pid,
    author: publicName(member),
    member: member.privateId,
    text,
    day: date,
    rating,
    dept,
  };
}

function reviewsOf(pid: string): StoredReview[] {
  return [...state.members.flatMap((member) => reviewOf(member, pid) ?? []), ...earlier(pid).written];
}

/** The written review with this id. */
export function findReview(id: string): StoredReview | undefined {
  const [, pid = ''] = /^r(.+)-\d+$/.exec(id) ?? [];
  const members = state.members.flatMap((member) =>
    Object.keys(member.reviews).flatMap((of) => reviewOf(member, of) ?? []),
  );
  return [...members, ...earlier(pid).written].find((review) => review.id === id);
}

/** After three years, a review still counts but isn't listed. */
const isOld = ({ day }: StoredReview): boolean => day < dayFromNow(-3 * 365);

/** The rating of a product or company. Every page that shows a rating uses this. */
export function ratingSummary(pid: string): RatingSummary {
  const institution = institutionOf(pid);
  const elsewhere = digits(institution && ratedElsewhere[institution.name]);
  const own = [...earlier(pid).stars, ...state.members.flatMap(({ ratings }) => ratings[pid] ?? [])];
  const all = [...own, ...elsewhere];
  const written = reviewsOf(pid);
  const count = (stars: number): number => all.filter((rating) => rating === stars).length;
  const days = written.map(({ day }) => day).sort();
  return {
    overall: all.length ? Math.round((all.reduce((sum, rating) => sum + rating, 0) / all.length) * 100) / 100 : 0,
    total: all.length,
    stars: Object.fromEntries([1, 2, 3, 4, 5].map((stars) => [`r${stars}`, count(stars)])) as StarCounts,
    ratings_only: own.length - written.length,
    external_only: elsewhere.length,
    old_reviews: written.filter(isOld).length,
    last_updated: days.length ? showDay(days.at(-1) ?? '') : '',
  };
}

/** The comments on a review, the oldest first. */
export function commentsBelow(review: string): StoredComment[] {
  const [, id, place] = /^r(\d+)-(\d+)$/.exec(review) ?? [];
  const institution = id && place === '1' ? institutionOf(id) : undefined;
  const reply = institution && officialReplies[institution.name];
  const official = reply
    ? [{ id: `o${id}`, below: review, author: institution.name, text: reply, day: dayBefore(10) }]
    : [];
  return [...official, ...state.community.comments.filter(({ below }) => below === review)];
}

export const commentRecords = (review: string, from: number, to: number, reader?: Member): PostRecord[] =>
  commentsBelow(review)
    .slice(from, to)
    .map((comment) => postRecord(comment, reader));

/** The page that compares what the review is about, if we have one. */
function departmentLink({ pid, dept }: StoredReview): string | undefined {
  const institution = institutionOf(pid);
  return institution && dept ? departmentsOf(institution)[dept] : undefined;
}

export const reviewRecord = (review: StoredReview, reader?: Member): ReviewRecord => ({
  ...postRecord(review, reader),
  rating: review.rating,
  department: review.dept,
  department_link: departmentLink(review),
  comments: commentRecords(review.id, 0, commentsAtFirst, reader),
  total_comments: commentsBelow(review.id).length,
});

const order: Record<ReviewSort, (a: StoredReview, b: StoredReview) => number> = {
  Newest: (a, b) => b.day.localeCompare(a.day),
  Highest: (a, b) => b.rating - a.rating || b.day.localeCompare(a.day),
  Lowest: (a, b) => a.rating - b.rating || b.day.localeCompare(a.day),
};

interface Wanted {
  page?: number;
  sort?: ReviewSort;
  /** The id of a review that comes first. */
  first?: string;
}

export function reviewsPage(
  pid: string,
  reader?: Member,
  { page = 1, sort = 'Newest', first }: Wanted = {},
): ReviewsPage {
  const written = reviewsOf(pid);
  const all = written.filter((review) => !isOld(review)).sort(order[sort] ?? order.Newest);
  const shown = new Set([
    ...written.filter(({ id }) => id === first),
    ...all.slice((page - 1) * perPage, page * perPage),
  ]);
  return {
    summary: ratingSummary(pid),
    reviews: [...shown].map((review) => reviewRecord(review, reader)),
    page,
    pages: Math.max(1, Math.ceil(all.length / perPage)),
  };
}
