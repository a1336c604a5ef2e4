import { settings } from '../core/settings';
import type { Maps, Place } from './interfaces';
import { localForms } from './local-forms';

/** False if there is no key for them. */
export const has_maps = settings.outside.maps !== '' || localForms !== null;

/** null if there is no key, or if the client can't be loaded. */
export async function loadMaps(): Promise<Maps | null> {
  if (settings.outside.maps) return (await import('./clients/maps')).load().catch(() => null);
  return (await localForms?.maps()) ?? null;
}

/** Finds the location of an address; null if it is unknown. */
export async function geocode(address: string): Promise<Place | null> {
  if (settings.outside.maps) return (await import('./clients/maps')).geocode(address).catch(() => null);
  return (await localForms?.geocode(address)) ?? null;
}
