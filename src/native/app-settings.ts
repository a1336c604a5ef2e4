import { Device } from './device';

/** Settles when the system's settings are open. */
export const open = ({ action }: { action: 'application_details' | 'biometric' }): Promise<void> =>
  Device.settings.open(action);
