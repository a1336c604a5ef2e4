import { baseUrl } from '../core/addresses';
import { $http } from '../http/http-module';

export type Pairs = Record<string, string | number | boolean | null | undefined>;

/** Who waits for a pixel is on the way to somewhere else. */
const patience = 1_500;

/** 0 is a value: a group and a score can be that. */
const filled = (pairs: Pairs): [string, string][] =>
  Object.entries(pairs).flatMap(([name, value]) =>
    value === undefined || value === null || value === '' ? [] : [[name, String(value)]],
  );

/** Tells the service what was seen or tapped. It never fails, and the page may go meanwhile. */
export function sendPixel(pairs: Pairs): Promise<void> {
  const sent = $http({
    url: `${baseUrl()}/pixel.png`,
    method: 'GET',
    query: Object.fromEntries(filled(pairs)),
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
  const query = filled(pairs)
    .map((pair) => pair.map(encodeURIComponent).join('='))
    .join('&');
  if (!address || !query) return address;
  const [, before = '', fragment = ''] = /^([^#]*)(.*)$/s.exec(address) ?? [];
  return `${before}${before.includes('?') ? '&' : '?'}${query}${fragment}`;
}
