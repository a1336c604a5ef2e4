import { baseUrl } from '../core/addresses';
import { $http } from '../http/http-module';

/** Places that match the typed text, such as "Albany, NY". A newer search cancels the one before. */
export async function getLocation(term: string): Promise<string[]> {
  const found = await $http<unknown>({
    url: `${baseUrl()}/ac/`,
    method: 'GET',
    data: { t: 'loc', term },
    id: 'loc',
    events: false,
  });
  if (!Array.isArray(found)) throw new Error('No places');
  return found.map(String);
}

/** "Albany, NY" is "albany-ny" in an address. */
export const placePath = (place: string): string =>
  encodeURIComponent(
    place
      .toLowerCase()
      .split(/[,\s]+/)
      .filter(Boolean)
      .join('-'),
  );
