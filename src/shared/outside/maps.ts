import { settings } from '../core/settings';
import type { Maps, Place } from './interfaces';
import { localForms } from './local-forms';

/** null if there is no key, or if the client can't be loaded. */
export const loadMaps = async (): Promise<Maps | null> =>
  settings.outside.maps ? (await import('./clients/maps')).load().catch(() => null) : null;

/** Finds the location of an address; null if it is unknown. */
export async function geocode(address: string): Promise<Place | null> {
  if (settings.outside.maps) return (await import('./clients/maps')).geocode(address).catch(() => null);
  return (await localForms?.geocode(address)) ?? null;
}
