import { settings } from '../core/settings';
import type { Maps, Place } from './interfaces';
import { localForms } from './local-forms';

/** null where there is no map to be had: without a key, or when its client can't be loaded. */
export const loadMaps = async (): Promise<Maps | null> =>
  settings.outside.maps ? (await import('./clients/maps')).load().catch(() => null) : null;

/** Where an address is; null when nobody knows. */
export async function geocode(address: string): Promise<Place | null> {
  if (settings.outside.maps) return (await import('./clients/maps')).geocode(address).catch(() => null);
  return (await localForms?.geocode(address)) ?? null;
}
