import { Device } from '../../native/device';
import { LocalStorage, type ReviewPrompt } from '../../shared/core/stored';

const enough = 5;
const pause = 90 * 24 * 3_600_000;

const reviewPrompt = (): ReviewPrompt => LocalStorage.get('review_prompt') ?? { starts: 0 };

/** Counts the start of the app. Reloading the page or signing in again doesn't count. */
export function countStart(): void {
  if (LocalStorage.withSession(() => LocalStorage.get('start_counted'))) return;
  LocalStorage.withSession(() => LocalStorage.set('start_counted', true));
  LocalStorage.set('review_prompt', { ...reviewPrompt(), starts: reviewPrompt().starts + 1 });
}

/** Members who have started the app a few times are asked once for each version, with a long pause in between. */
export const isReviewDue = ({ starts, asked }: ReviewPrompt, version: string, now: number): boolean =>
  starts >= enough && (!asked || (asked.version !== version && now - asked.at >= pause));

/** Whether to ask for a review now. If so, the question is recorded as asked. */
export async function takeReviewTurn(): Promise<boolean> {
  if (reviewPrompt().starts < enough) return false;
  const { version } = await Device.app.info();
  if (!isReviewDue(reviewPrompt(), version, Date.now())) return false;
  LocalStorage.set('review_prompt', { ...reviewPrompt(), asked: { version, at: Date.now() } });
  return true;
}

export const wasReviewed = (): boolean => reviewPrompt().reviewed === true;
export const noteReview = (): void => LocalStorage.set('review_prompt', { ...reviewPrompt(), reviewed: true });
