/*
 * Opens Finicity at an address; failures pass through `withData`.
 */
import { Device } from './device';
import { withData } from './failure-data';

export const launch = (url: string): Promise<unknown> => withData(Device.finicity.launch({ url }));
