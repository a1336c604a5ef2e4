import { baseUrl } from '../core/addresses';
import { $http } from '../http/http-module';
import { objectSerialize } from '../util/query-text';

export type Pairs = Record<string, string | number | boolean | null | undefined>;

/** Who waits for a pixel is on the way to somewhere else. */
const patience = 1_500;

/** Tells the service what was seen or tapped. It never fails, and the page may go meanwhile. */
export function sendPixel(pairs: Pairs): Promise<void> {
  const sent = $http({
    url: withQuery(`${baseUrl()}/pixel.png`, pairs),
    method: 'GET',
    expectedType: 'text',
    events: false,
    retry: 1,
    keepalive: true,
  });
  const late = new Promise<void>((resolve) => setTimeout(resolve, patience));
  return Promise.race([
    late,
    sent.then(
      () => undefined,
      () => undefined,
    ),
  ]);
}

/** The address with more in its query, which ends where a "#" begins. */
export function withQuery(address: string, pairs: Pairs): string {
  const query = objectSerialize(pairs);
  if (!address || !query) return address;
  const [, before = '', fragment = ''] = /^([^#]*)(.*)$/s.exec(address) ?? [];
  return `${before}${before.includes('?') ? '&' : '?'}${query}${fragment}`;
}
