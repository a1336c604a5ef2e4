/*
 * Turns a failed answer into the texts and options of the error dialog, with the first matching
 * case winning.
 */
import type { AppError, ServerError } from '../../shared/core/events';
import { blockedText, type Maintenance } from '../../shared/http/failure';
import { isUnknownVisit } from '../../shared/http/http-module';

/** What the error dialog says about a failed answer. */
export function errorFor({ status, data }: ServerError): AppError {
  if (status === 403) return { title: blockedText, generic: false, type: 'IP Blocked' };
  if (status === 503) {
    // An answer without data gets both default texts. The title's default replaces only undefined,
    // while the content's also replaces null.
    const { title = 'Sorry! Be Right Back.', message } = (data ?? {}) as Partial<Maintenance>;
    const content = message ?? 'Sorry we are experiencing server issues please try again in a few minutes.';
    return { title, content, btnText: 'Retry', retry: true };
  }
  if (isUnknownVisit({ status, data }))
    return {
      title: 'Oops, we encountered an error. Please retry.',
      generic: false,
      type: data === 'csrf' ? 'CSRF' : 'QFID Missing',
    };
  // Without a title or content, the dialog shows its usual apology.
  return { type: 'Internal Error' };
}
