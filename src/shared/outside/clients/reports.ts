/*
 * Builds a reporter that sends errors and messages through a Sentry client of its own. Texts and
 * extra details pass through the shared filters before they leave.
 */
import { BrowserClient, defaultStackParser, makeFetchTransport, Scope } from '@sentry/browser';
import type { Reporter } from '../../core/report';
import { safeExtra, safeText } from '../safe-extra';

/** Connects without the default integrations, because they would send addresses, clicks and console output. */
export function connect(dsn: string): Reporter {
  const client = new BrowserClient({
    dsn,
    transport: makeFetchTransport,
    stackParser: defaultStackParser,
    integrations: [],
    // Exception texts are filtered here, once Sentry has built the event from the error. Messages
    // are filtered before they are captured.
    beforeSend(event) {
      for (const exception of event.exception?.values ?? [])
        if (exception.value) exception.value = safeText(exception.value);
      return event;
    },
  });
  // The client is bound to this scope instead of Sentry's global one, so only calls through the
  // reporter use it.
  const scope = new Scope();
  scope.setClient(client);
  client.init();
  return {
    captureException: (error, details) =>
      void scope.captureException(error, { captureContext: { extra: safeExtra(details?.extra) } }),
    captureMessage: (message, details) =>
      void scope.captureMessage(safeText(message), 'error', { captureContext: { extra: safeExtra(details?.extra) } }),
  };
}
