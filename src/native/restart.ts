/*
 * Restarts the app, storing the open page first so that the next start can offer it.
 */
import { Device } from './device';
import { KeepPage } from './pages';

export function RestartApp(): Promise<void> {
  KeepPage();
  return Device.updates.restart();
}
