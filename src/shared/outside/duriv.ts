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
export const takeReports = (): void =>
  registerReporter({
    captureException: (...report) => void DurivJs().then((to) => to.captureException(...report)),
    captureMessage: (...report) => void DurivJs().then((to) => to.captureMessage(...report)),
  });
