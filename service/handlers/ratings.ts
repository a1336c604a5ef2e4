/*
 * Stores a member's stars and review of a profile, and the comments below reviews. Stars lie in
 * member.ratings and texts in member.reviews, both by pid, while comments are shared in
 * state.community. If a member's text has changed since the app loaded it, the new version waits
 * as newer beside the saved one until solve-review-conflict keeps one of the two.
 */
import { refuse } from '../core/errors.ts';
import { newPost, postRecord, publishable, reworded, writer } from '../public/posts.ts';
import { tellOfReply } from '../public/replies.ts';
import { on } from '../calls/registry.ts';
import {
  commentRecords,
  commentsBelow,
  findReview,
  keepReview,
  rate,
  reviewedAt,
  reviewOf,
  reviewRecord,
  reviewsPage,
} from '../public/reviews.ts';
import { type Member, state } from '../state.ts';
import { dayFromNow, showDay } from '../core/clock.ts';

const shortest = 20;

function checkStars(pid: string, stars: number): void {
  // The comparison is strict, so half stars and the text '5' are refused as well.
  if (!pid || ![1, 2, 3, 4, 5].includes(stars)) refuse('Please choose one to five stars.');
}

/** Nobody can rate their own public profile. */
function checkOther({ signon }: Member, pid: string): void {
  if (pid === signon.id) refuse('This is your own profile. Only others can review it.');
}

function rateChecked(member: Member, pid: string, stars: number): void {
  checkOther(member, pid);
  checkStars(pid, stars);
  rate(member, pid, stars);
}

on('get-my-rating', 'self', ({ self, data }) => {
  checkOther(self, data.pid);
  // The app only learns from conflict that a second version exists. It gets both versions with
  // get-review-conflict.
  const { newer, ...review } = self.reviews[data.pid] ?? {};
  const id = reviewOf(self, data.pid)?.id;
  return { id, rtg: self.ratings[data.pid] ?? null, ...review, ...(newer && { conflict: true }) };
});

on('get-review-conflict', 'self', ({ self, data: { pid } }) => {
  const { newer, text = '', date = '', dept } = self.reviews[pid] ?? {};
  const about = reviewedAt(pid);
  if (!newer) return about;
  return {
    ...about,
    oldReview: { RATING: self.ratings[pid] ?? 0, text, dept, datetime_txt: showDay(date) },
    newReview: { RATING: newer.rtg, text: newer.text, dept: newer.dept, datetime_txt: showDay(newer.date) },
  };
});

on('solve-review-conflict', 'self', ({ self, data: { pid, keep } }) => {
  const review = self.reviews[pid];
  // The conflict was already solved, for example by a request whose answer was lost.
  if (!review?.newer) return;
  const { newer, ...old } = review;
  const { rtg, ...written } = newer;
  if (keep === 'new') self.ratings[pid] = rtg;
  // Neither version contains newer, so storing either one ends the conflict. If the old one is
  // kept, its stars are still in ratings and need no step.
  keepReview(self, pid, keep === 'new' ? written : old);
});

on('rate-item', 'self', ({ self, data: { pid, rtg } }) => void rateChecked(self, pid, rtg));

// `p` comes from the address, where numbers are text.
on('Reviews.GetForPage', 'visitor', ({ self, data: { pid, p, sort_by, first } }) =>
  reviewsPage(pid, self, { page: Math.max(1, Number(p) || 1), sort: sort_by, first }),
);

on('Reviews.Submit', 'visitor', ({ self, data: { pid, txt, rtg, dept, suggest, before } }) => {
  const member = writer(self);
  // A blank text skips both publishable and the minimum length, which allows a rating with stars
  // alone.
  const text = txt.trim() && publishable(txt);
  if (text && text.length < shortest) refuse(`Please write at least ${shortest} characters`, { min: true });
  const better = reworded(text);
  // Nothing is saved when a suggestion goes back. To insist on the original words, the app submits
  // them again with suggest off.
  if (suggest && better !== text) return { suggestion: better };

  const saved = member.reviews[pid];
  // The app sends in before the text it started from. If that was '' but 'A' has been saved
  // meanwhile, submitting 'B' is a conflict. Submitting 'A' isn't, so a repeated request does no
  // harm. Without before, the new text simply replaces the old one.
  if (saved?.text && before !== undefined && ![before, text].includes(saved.text)) {
    // This path returns before rateChecked, so the stars are checked here before they wait in
    // newer.
    checkStars(pid, rtg);
    saved.newer = { date: dayFromNow(0), text, dept, rtg };
    return { conflict: true };
  }
  rateChecked(member, pid, rtg);
  // A review without a text only consists of its stars.
  keepReview(member, pid, { date: dayFromNow(0), ...(text && { text, dept }) });
  const review = reviewOf(member, pid);
  return { review: review && reviewRecord(review, member) };
});

on('Reviews.CheckExisting', 'self', ({ self, data: { uid } }) => ({ review_id: reviewOf(self, String(uid))?.id }));

on('Reviews.GetMoreComments', 'visitor', ({ self, data: { rid, comments } }) => {
  const loaded = Number(comments);
  return { comments: commentRecords(rid, loaded, loaded + 5, self) };
});

on('Reviews.SubmitReply', 'visitor', ({ self, data: { rid, id, txt } }) => {
  const member = writer(self);
  const text = publishable(txt);
  const { comments } = state.community;
  if (id) {
    const own = comments.find((comment) => comment.id === id && comment.member === member.privateId);
    if (!own) refuse('This comment no longer exists.');
    own.text = text;
    return { comment: postRecord(own, member) };
  }
  const review = findReview(rid) ?? refuse('This review no longer exists.');
  const comment = { ...newPost(member, `c${crypto.randomUUID()}`, text), below: rid };
  tellOfReply(comment, [review, ...commentsBelow(rid)], `${reviewedAt(review.pid).base_url}?review=${rid}`);
  comments.push(comment);
  return { comment: postRecord(comment, member) };
});

on('Reviews.DeleteReply', 'visitor', ({ self, data: { rid } }) => {
  const member = writer(self);
  const { comments } = state.community;
  const place = comments.findIndex((comment) => comment.id === rid && comment.member === member.privateId);
  // Without this check, the -1 of a failed search would make splice remove the last comment in the
  // list.
  if (place < 0) refuse('This comment no longer exists.');
  comments.splice(place, 1);
});
