import type { HttpFailure } from '../http/failure';
import { noData } from './failure-block';

/** What the member reads when a page can't open, and which step helps. */
export interface PageProblem {
  text: string;
  reason: string;
  /**
   * "retry": the page may open the next time. "unblock": our support has to help. "elsewhere": there is nothing at this
   * address.
   */
  help: 'retry' | 'unblock' | 'elsewhere';
  /** Our support finds the block by this id. */
  rayid?: string;
}

/** `usual` is the page's own text for data that can't be loaded. */
export function problemOf({ status, message, details, rayid }: HttpFailure, usual = noData): PageProblem {
  if (status === -10)
    return {
      text: 'Connection could not be established',
      reason: 'Please make sure your internet is working properly and try again.',
      help: 'retry',
    };
  if (status === 403) return { text: message, reason: '', help: 'unblock', rayid };
  // The service has refused, and says why.
  if (details.message && status < 500) return { text: message, reason: '', help: 'elsewhere' };
  if (status === 404)
    return { text: 'Page not found', reason: 'The link may be out of date or incomplete.', help: 'elsewhere' };
  return { text: usual, reason: message, help: 'retry' };
}
