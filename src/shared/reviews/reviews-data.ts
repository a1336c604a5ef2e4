import type { PostRecord, ReviewDraft, ReviewSort, ReviewsPage } from '../../../contract/ratings.ts';
import { API } from '../api/api';
import { ajaxUrl } from '../core/addresses';
import { events } from '../core/events';
import { accepted } from '../data/data-module';
import { clearAllBodyScrollLocks } from '../overlay/modal-dialog';
import { ExpireSession, hasSession } from '../session/user-session';

/** Visitors read too, so none of these needs a session. Who calls shows a failure. */
const open = { needs_session: false, events: false } as const;
const form = { headers: { 'Content-Type': 'application/x-www-form-urlencoded' } };

export const FetchReviews = async (pid: string, p: number, sort_by: ReviewSort): Promise<ReviewsPage> =>
  accepted(
    await API.fetch({
      ...open,
      url: ajaxUrl(),
      method: 'GET',
      data: { action: 'Reviews.GetForPage', pid, p, sort_by },
    }),
  );

/** The member's review, once it is saved, or how it could be worded better. A refusal is the form's to show. */
export const ReviewSubmit = (draft: ReviewDraft) =>
  API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Reviews.Submit', ...draft } });

export async function FetchComments(rid: string, comments: number): Promise<PostRecord[]> {
  const data = { action: 'Reviews.GetMoreComments', rid, comments } as const;
  const answer = accepted(await API.fetch({ ...open, url: ajaxUrl(), method: 'GET', data }));
  if (!Array.isArray(answer.comments)) throw new Error('Required `comments` Array is not part of response');
  return answer.comments;
}

/** With an `id` the text takes the place of that comment's. */
export const SubmitComment = (data: { rid: string; id?: string; txt: string; requestId: string }) =>
  API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Reviews.SubmitReply', ...data } });

export async function DeleteComment(rid: string): Promise<void> {
  accepted(await API.fetch({ ...open, ...form, url: ajaxUrl(), data: { action: 'Reviews.DeleteReply', rid } }));
}

/**
 * What visitors see and only members can do: they sign in, and come back to this page. A member whose session has ended
 * finds there what they typed.
 */
export function askSignIn(
  type: 'review-login' | 'answer-submit-login' | 'question-submit-login',
  redirect?: string,
): void {
  clearAllBodyScrollLocks();
  if (hasSession()) {
    ExpireSession();
    events.emit('$api:invalid-session');
  } else events.emit('$native:need-session', { type, redirect });
}
