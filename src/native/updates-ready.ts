import { Device } from './device';

let told = (): void => undefined;
const started = new Promise<void>((resolve) => (told = resolve));

/** The bundle has brought the app up. */
export const ReportBooted = (): void => told();

/** Settles when the phone knows that this bundle is good. One that doesn't come so far is taken back. */
export const ReportUpdatesReady = async (): Promise<void> => {
  await started;
  await Device.updates.ready();
};
