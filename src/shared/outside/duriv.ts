import { onConsole, registerReporter, type Reporter } from '../core/report';
import { settings } from '../core/settings';
import { localForms } from './local-forms';

let client: Promise<Reporter> | null = null;

/** Loads the client that receives error reports. Never rejects, because a lost report must not break the page. */
export function DurivJs(): Promise<Reporter> {
  client ??= load().catch(() => {
    client = null;
    return onConsole;
  });
  return client;
}

async function load(): Promise<Reporter> {
  if (settings.outside.reports) return (await import('./clients/reports')).connect(settings.outside.reports);
  return (await localForms?.reports()) ?? onConsole;
}

/** Sends all reports to this client from now on. Its code loads with the first report. */
export function takeReports(): void {
  // Firefox and Safari cancel what a page is still loading as soon as it is left. That is no error.
  let is_left = false;
  addEventListener('beforeunload', () => {
    is_left = true;
    // The member can still decide to stay.
    setTimeout(() => (is_left = false), 1000);
  });
  const send = (report: (to: Reporter) => void): void => void (is_left || DurivJs().then(report));
  registerReporter({
    captureException: (...report) => send((to) => to.captureException(...report)),
    captureMessage: (...report) => send((to) => to.captureMessage(...report)),
  });
}
