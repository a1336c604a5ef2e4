import { baseUrl } from '../core/addresses';
import { pathOf } from '../core/navigate';
import { HttpFailure } from '../http/failure';
import { $http } from '../http/http-module';
import { uniqid } from '../util/uniqid';

/** The address of a route, with its query as a separate field. */
export interface PageAddress {
  url: string;
  query?: Record<string, string>;
}

/** The data of a public page: its data file, or else what the service generates now. */
export async function JsonFetch<T extends object>({ url, query }: PageAddress): Promise<T> {
  const path = `/${pathOf(url).replace(/^\/|\/$/g, '')}`;
  const ask = async (address: string, fields: object, retry: number): Promise<T> => {
    const answer = await $http<unknown>({
      url: baseUrl() + address,
      method: 'GET',
      data: fields,
      retry,
      events: false,
    });
    if (answer && typeof answer === 'object') return answer as T;
    // The answer is a page instead of data, so the address is unknown.
    throw new HttpFailure(200, { data: answer });
  };
  return ask(`/d2${path}/data.json`, { stamp: uniqid() }, 1).catch(() =>
    ask('/mobile-data', { urijs: path, ...query }, 2),
  );
}
