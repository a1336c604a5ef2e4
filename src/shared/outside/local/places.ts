import type { Place } from '../interfaces';

/** The towns in the addresses of the sample members and companies. */
const places: Record<string, Place> = {
  albany: { lat: 42.6526, lng: -73.7562 },
  wilmington: { lat: 39.7447, lng: -75.5484 },
  'new york': { lat: 40.7128, lng: -74.006 },
  boston: { lat: 42.3601, lng: -71.0589 },
  chicago: { lat: 41.8781, lng: -87.6298 },
  'san francisco': { lat: 37.7749, lng: -122.4194 },
};

export const geocode = (address: string): Place | null =>
  Object.entries(places).find(([name]) => address.toLowerCase().includes(name))?.[1] ?? null;
