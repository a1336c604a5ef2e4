/*
 * Passes each call straight to `Device.analytics` and returns its promise, so callers have to
 * handle a rejection themselves.
 */
import { Device } from './device';

export const initAnalytics = (): Promise<void> => Device.analytics.start();
export const logEvent = (name: string, params?: Record<string, unknown>): Promise<void> =>
  Device.analytics.log(name, params);
export const setScreenName = (name: string): Promise<void> => Device.analytics.screen(name);
export const triggerCrash = (): Promise<void> => Device.analytics.crash();
