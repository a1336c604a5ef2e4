import { Device } from './device';

/** Opens the system's settings, and resolves when they are open. */
export const open = ({ action }: { action: 'application_details' | 'biometric' }): Promise<void> =>
  Device.settings.open(action);
