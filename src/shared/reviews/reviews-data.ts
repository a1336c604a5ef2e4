import type { PostRecord, ReviewDraft, ReviewSort, ReviewsPage } from '../../../contract/ratings.ts';
import { API, type Once } from '../api/api';
import { ajaxUrl } from '../core/addresses';
import { events } from '../core/events';
import { accepted } from '../data/data-module';
import { clearAllBodyScrollLocks } from '../overlay/modal-dialog';
import { ExpireSession, hasSession } from '../session/user-session';

/** Visitors can read reviews too, so these calls need no session. The caller shows any failure. */
const open = { needs_session: false, events: false } as const;
const form = { headers: { 'Content-Type': 'application/x-www-form-urlencoded' } };

export const FetchReviews = async (pid: string, p: number, sort_by: ReviewSort, first?: string): Promise<ReviewsPage> =>
  accepted(
    await API.fetch({
      ...open,
      url: ajaxUrl(),
      method: 'GET',
      data: { action: 'Reviews.GetForPage', pid, p, sort_by, ...(first && { first }) },
    }),
  );

/** Saves the member's review. The service may suggest a better wording instead. The form shows refusals. */
export const ReviewSubmit = (draft: ReviewDraft, once: Once) =>
  API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Reviews.Submit', ...draft }, ...once });

export async function FetchComments(rid: string, comments: number): Promise<PostRecord[]> {
  const data = { action: 'Reviews.GetMoreComments', rid, comments } as const;
  const answer = accepted(await API.fetch({ ...open, url: ajaxUrl(), method: 'GET', data }));
  if (!Array.isArray(answer.comments)) throw new Error('Required `comments` Array is not part of response');
  return answer.comments;
}

/** With an `id`, the text replaces that comment. */
export const SubmitComment = (data: { rid: string; id?: string; txt: string }, once: Once) =>
  API.fetch({ ...open, url: ajaxUrl(), data: { action: 'Reviews.SubmitReply', ...data }, ...once });

export async function DeleteComment(rid: string, once: Once): Promise<void> {
  const data = { action: 'Reviews.DeleteReply', rid } as const;
  await API.fetch({ ...open, ...form, url: ajaxUrl(), data, ...once });
}

/**
 * Sends visitors to the sign-in when they try something that only members can do, and then back to this page. If a
 * member's session had ended, what they typed is still there.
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
