import type { Place } from '../interfaces';

/** The towns in the addresses of the sample members and companies. */
const places: Record<string, Place> = {
  albany: { lat: 42.6526, lng: -73.7562 },
  troy: { lat: 42.7284, lng: -73.6918 },
  schenectady: { lat: 42.8142, lng: -73.9396 },
  wilmington: { lat: 39.7447, lng: -75.5484 },
  'new york': { lat: 40.7128, lng: -74.006 },
  boston: { lat: 42.3601, lng: -71.0589 },
  chicago: { lat: 41.8781, lng: -87.6298 },
  houston: { lat: 29.7604, lng: -95.3698 },
  'san francisco': { lat: 37.7749, lng: -122.4194 },
};

/** No streets are known. Each address in a town gets a place of its own, a few miles from the middle at most. */
export function geocode(address: string): Place | null {
  const text = address.toLowerCase();
  // "York St, Albany, NY" is in Albany: the town is the last name that we know.
  const [town] = Object.keys(places).toSorted((a, b) => text.lastIndexOf(b) - text.lastIndexOf(a));
  const middle = places[town ?? ''];
  if (!town || !middle || !text.includes(town)) return null;
  const street = text.slice(0, text.lastIndexOf(town));
  if (!/\d/.test(street)) return middle;
  const turn = [...street].reduce((sum, letter) => (sum * 31 + letter.charCodeAt(0)) % 360, 7);
  const far = 0.02 + (turn % 5) * 0.01;
  return { lat: middle.lat + far * Math.sin(turn), lng: middle.lng + far * Math.cos(turn) };
}
