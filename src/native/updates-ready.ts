import { Device } from './device';

let reportStarted = (): void => undefined;
const started = new Promise<void>((resolve) => (reportStarted = resolve));

/** Called when the bundle has started the app. */
export const ReportBooted = (): void => reportStarted();

/**
 * Tells the phone that this bundle works, as soon as it has started the app. Otherwise the phone goes back to the
 * previous bundle.
 */
export const ReportUpdatesReady = async (): Promise<void> => {
  await started;
  await Device.updates.ready();
};
