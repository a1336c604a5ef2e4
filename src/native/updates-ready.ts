import { Device } from './device';

let reportStarted = (): void => undefined;
const started = new Promise<void>((resolve) => (reportStarted = resolve));

/** Called when the bundle has started the app. */
export const ReportBooted = (): void => reportStarted();

/**
 * For the steps of the start that wait for the service. A bundle that has come this far counts as started after five
 * seconds, however long the service takes. Otherwise the phone would give it up.
 */
export async function reportIfSlow(step: Promise<unknown>): Promise<void> {
  const waiting = setTimeout(ReportBooted, 5_000 - performance.now());
  await step.finally(() => clearTimeout(waiting));
}

/**
 * Tells the phone that this bundle works, as soon as it has started the app. Otherwise the phone goes back to the one
 * that came with the app.
 */
export const ReportUpdatesReady = async (): ReturnType<typeof Device.updates.ready> => {
  await started;
  return Device.updates.ready();
};
