/**
 * Holds the fixed list of places as plain records, with a label for each and the full names of
 * their states. The list is built through a positional helper, so latitude must come before
 * longitude.
 */
export interface City {
  name: string;
  state: string;
  /** The first three digits of its postal codes. */
  zip: string;
  lat: number;
  lng: number;
}

const city = (name: string, state: string, zip: string, lat: number, lng: number): City => ({
  name,
  state,
  zip,
  lat,
  lng,
});

/** The places that can be searched. */
export const cities: City[] = [
  city('Albany', 'NY', '122', 42.6526, -73.7562),
  city('Troy', 'NY', '121', 42.7284, -73.6918),
  city('Schenectady', 'NY', '123', 42.8142, -73.9396),
  city('New York', 'NY', '100', 40.7128, -74.006),
  city('Boston', 'MA', '021', 42.3601, -71.0589),
  city('Wilmington', 'DE', '198', 39.7447, -75.5484),
  city('Chicago', 'IL', '606', 41.8781, -87.6298),
  city('Houston', 'TX', '770', 29.7604, -95.3698),
  city('San Francisco', 'CA', '941', 37.7749, -122.4194),
];

export const placeName = ({ name, state }: City): string => `${name}, ${state}`;

/**
 * Covers each state that occurs in `cities`. A place in a new state needs an entry here too: a
 * missing key gives undefined, although the type says string.
 */
export const stateNames: Record<string, string> = {
  NY: 'New York',
  MA: 'Massachusetts',
  DE: 'Delaware',
  IL: 'Illinois',
  TX: 'Texas',
  CA: 'California',
};
