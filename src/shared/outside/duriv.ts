import { onConsole, registerReporter, type Reporter } from '../core/report';
import { settings } from '../core/settings';
import { localForms } from './local-forms';

let client: Promise<Reporter> | null = null;

/** Who takes reports of what went wrong. Never rejects: a report that is lost is no failure of the page. */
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

/** From now on all reports go there. Its code is loaded with the first one. */
export const takeReports = (): void =>
  registerReporter({
    captureException: (...report) => void DurivJs().then((to) => to.captureException(...report)),
    captureMessage: (...report) => void DurivJs().then((to) => to.captureMessage(...report)),
  });
