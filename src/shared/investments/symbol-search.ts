import type { Reply } from '../../../contract/calls.ts';
import { cfUrl } from '../core/addresses';
import { accepted } from '../data/data-module';
import { $http, $httpAbort } from '../http/http-module';

const id = 'symbol-stocks-search';

export interface SecuritySuggestion {
  /** Such as "(QTMK) Quayside Total Market Fund". */
  text: string;
  ticker: string;
  name: string;
}

/**
 * Stocks and funds whose symbol or name matches. Each search cancels the one before, even if that was in another field.
 */
export async function searchSecurities(text: string): Promise<SecuritySuggestion[]> {
  $httpAbort(id);
  const search = text.trim();
  if (search.length < 2) return [];
  const url = `${cfUrl()}/s/api/autocomplete/${encodeURIComponent(search)}`;
  const { results } = accepted(
    await $http<Reply<'GET /invest/s/api/autocomplete/:text'>>({ url, method: 'GET', id, events: false }),
  );
  return results.map(({ ticker, name }) => ({ text: `(${ticker}) ${name}`, ticker, name }));
}
