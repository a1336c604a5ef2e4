import { Device } from '../../native/device';
import { LocalStorage, type ReviewPrompt } from '../../shared/core/stored';

const enough = 5;
const pause = 90 * 24 * 3_600_000;

const kept = (): ReviewPrompt => LocalStorage.get('review_prompt') ?? { starts: 0 };

/** A reload is no start, nor is signing in again. */
export function countStart(): void {
  if (LocalStorage.withSession(() => LocalStorage.get('start_counted'))) return;
  LocalStorage.withSession(() => LocalStorage.set('start_counted', true));
  LocalStorage.set('review_prompt', { ...kept(), starts: kept().starts + 1 });
}

/** Who has used the app for a while is asked once for each version, and not often. */
export const isReviewDue = ({ starts, asked }: ReviewPrompt, version: string, now: number): boolean =>
  starts >= enough && (!asked || (asked.version !== version && now - asked.at >= pause));

/** Whether to ask now; then it counts as asked. */
export async function takeReviewTurn(): Promise<boolean> {
  if (kept().starts < enough) return false;
  const { version } = await Device.app.info();
  if (!isReviewDue(kept(), version, Date.now())) return false;
  LocalStorage.set('review_prompt', { ...kept(), asked: { version, at: Date.now() } });
  return true;
}

export const wasReviewed = (): boolean => kept().reviewed === true;
export const noteReview = (): void => LocalStorage.set('review_prompt', { ...kept(), reviewed: true });
