import { refuse } from '../errors.ts';
import { newPost, postRecord, publishable, reader, reworded, writer } from '../posts.ts';
import { on } from '../registry.ts';
import { commentRecords, reviewOf, reviewRecord, reviewsPage } from '../reviews.ts';
import { type Member, state } from '../state.ts';
import { dayFromNow } from '../clock.ts';

const open = { session: false } as const;
const shortest = 20;

function rate(member: Member, pid: string, stars: number): void {
  if (!pid || ![1, 2, 3, 4, 5].includes(stars)) refuse('Please choose one to five stars.');
  member.ratings[pid] = stars;
  member.reviews[pid] = { ...member.reviews[pid], date: dayFromNow(0) };
}

on('get-my-rating', ({ self, data }) => ({
  rtg: self.ratings[data.pid] ?? null,
  ...self.reviews[data.pid],
}));

on('rate-item', ({ self, data: { pid, rtg } }) => {
  rate(self, pid, rtg);
  return {};
});

on(
  'Reviews.GetForPage',
  // In an address every number is a text.
  ({ visit, data: { pid, p, sort_by } }) => reviewsPage(pid, reader(visit), Math.max(1, Number(p) || 1), sort_by),
  open,
);

on(
  'Reviews.Submit',
  ({ visit, data: { pid, txt, rtg, dept, suggest } }) => {
    const member = writer(visit);
    if (!txt.trim()) {
      rate(member, pid, rtg);
      return {};
    }
    const text = publishable(txt);
    if (text.length < shortest) refuse(`Please write at least ${shortest} characters`, { min: true });
    const better = reworded(text);
    if (suggest && better !== text) return { suggestion: better };

    rate(member, pid, rtg);
    member.reviews[pid] = { date: dayFromNow(0), text, dept };
    const review = reviewOf(member, pid);
    return { review: review && reviewRecord(review, member) };
  },
  open,
);

on(
  'Reviews.GetMoreComments',
  ({ visit, data: { rid, comments } }) => {
    const held = Number(comments);
    return { comments: commentRecords(rid, held, held + 5, reader(visit)) };
  },
  open,
);

on(
  'Reviews.SubmitReply',
  ({ visit, data: { rid, id, txt } }) => {
    const member = writer(visit);
    const text = publishable(txt);
    const { comments } = state.community;
    if (id) {
      const own = comments.find((one) => one.id === id && one.member === member.privateId);
      if (!own) refuse('This comment no longer exists.');
      own.text = text;
      return { comment: postRecord(own, member) };
    }
    const comment = { ...newPost(member, `c${crypto.randomUUID()}`, text), below: rid };
    comments.push(comment);
    return { comment: postRecord(comment, member) };
  },
  open,
);

on(
  'Reviews.DeleteReply',
  ({ visit, data: { rid } }) => {
    const member = writer(visit);
    const { comments } = state.community;
    const place = comments.findIndex((one) => one.id === rid && one.member === member.privateId);
    if (place < 0) refuse('This comment no longer exists.');
    comments.splice(place, 1);
    return {};
  },
  open,
);
