import type { MyReview } from '../../../contract/ratings.ts';
import { API, type Once } from '../api/api';
import { addressOf } from '../core/navigate';
import { accepted } from './data-module';

/** The member's earlier review. */
export async function MyReviewFetch(pid: string): Promise<MyReview> {
  const data = { action: 'get-my-rating', pid } as const;
  return accepted(await API.fetch({ data, events: false, silent: true }));
}

/** The address of the page where the member chooses between two reviews of the same thing. */
export const conflictAddress = (pid: string): string => addressOf`/review-conflict?pid=${pid}`;

/** The stars that the member gave before; null if there are none. */
export const MyRating = async (pid: string): Promise<number | null> => (await MyReviewFetch(pid)).rtg;

/** Saves only the stars. They replace the earlier ones, and a written review keeps its text. */
export async function SaveRating(pid: string, rtg: number, once: Once): Promise<void> {
  await API.fetch({ data: { action: 'rate-item', pid, rtg }, ...once });
}
