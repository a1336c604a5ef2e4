import type { HomeAddress, HomeValue } from '../../contract/assets.ts';
import { dayFromNow } from '../core/clock.ts';
import { cities } from '../seed/cities.ts';

/** Homes with a fixed value in dollars, because the sample data contains the same value. */
const known: Record<string, number> = { '418 juniper st': 196_500 };

/** Imitates a valuation service. It knows all addresses with a house number in the sample's cities. */
export function homeValue({ addressLine1, zipcode }: HomeAddress): HomeValue {
  const place = cities.find(({ zip }) => /^\d{5}$/.test(zipcode) && zipcode.startsWith(zip));
  const street = addressLine1.trim().toLowerCase().replace(/\s+/g, ' ');
  const letters = [...`${street} ${zipcode}`].reduce((sum, letter) => sum + letter.charCodeAt(0), 0);
  const value = place && /^\d+ \S/.test(street) ? (known[street] ?? 150_000 + (letters % 400) * 500) : null;
  return { value, lastUpdated: dayFromNow(0), city: place?.name ?? '', state: place?.state ?? '' };
}
