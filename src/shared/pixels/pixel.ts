import { baseUrl } from '../core/addresses';
import { $http } from '../http/http-module';
import { objectSerialize } from '../util/query-text';

export type Pairs = Record<string, string | number | boolean | null | undefined>;

/** The longest wait for a pixel, in milliseconds. The member is already on the way to another page. */
const longest_wait = 1_500;

/** Tells the service what was seen or tapped. It never rejects, and works even if the page closes meanwhile. */
export function sendPixel(pairs: Pairs): Promise<void> {
  const sent = $http({
    url: withQuery(`${baseUrl()}/pixel.png`, pairs),
    method: 'GET',
    expectedType: 'text',
    events: false,
    retry: 1,
    keepalive: true,
  });
  const late = new Promise<void>((resolve) => setTimeout(resolve, longest_wait));
  return Promise.race([
    late,
    sent.then(
      () => undefined,
      () => undefined,
    ),
  ]);
}

/** Adds to an address's query, before a fragment such as "#top". */
export function withQuery(address: string, pairs: Pairs): string {
  const query = objectSerialize(pairs);
  if (!address || !query) return address;
  const [, before = '', fragment = ''] = /^([^#]*)(.*)$/s.exec(address) ?? [];
  return `${before}${before.includes('?') ? '&' : '?'}${query}${fragment}`;
}
