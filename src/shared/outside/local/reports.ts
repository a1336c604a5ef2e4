/*
 * Writes each report to the console with its full details, and posts a shortened copy whose text
 * and extra values have passed the filters for reports.
 */
import { baseUrl } from '../../core/addresses';
import type { Reporter } from '../../core/report';
import { $http } from '../../http/http-module';
import { safeExtra, safeText } from '../safe-extra';

function send(kind: string, text: string, extra?: Record<string, unknown>): void {
  const data = { kind, text: safeText(text), extra: safeExtra(extra) };
  // Nobody waits for the answer. A failed post is dropped, so reporting can't itself raise an
  // unhandled rejection.
  void $http({ url: `${baseUrl()}/reports`, method: 'POST', data, events: false }).catch(() => undefined);
}

/** Sends reports to the sample service, and also to the console for developers. */
export const reporter: Reporter = {
  captureException(error, details) {
    console.error(error, details?.extra ?? '');
    send('exception', String(error), details?.extra);
  },
  captureMessage(message, details) {
    console.warn(message, details?.extra ?? '');
    send('message', message, details?.extra);
  },
};
