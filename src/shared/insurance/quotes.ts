import type { Reply } from '../../../contract/calls.ts';
import type { InsuranceOffer, QuoteFilters } from '../../../contract/insurance.ts';
import { baseUrl } from '../core/addresses';
import { accepted } from '../data/data-module';
import { HttpFailure } from '../http/failure';
import { $http, $httpAbort } from '../http/http-module';

/** The filters as an address has them, with what else stands there: it all goes along. */
export type QuoteQuery = QuoteFilters & Record<string, string | undefined>;

interface Options {
  /** Gives the request its name: the one before it is ended. */
  id?: string;
  retry?: number;
  initial?: true;
}

/** What insurers offer somebody like this. */
export async function GetQuotes(query: QuoteQuery, { id, retry, initial }: Options = {}): Promise<InsuranceOffer[]> {
  if (id) $httpAbort(id);
  const answer = await $http<Reply<'GET /ci/results'>>({
    url: `${baseUrl()}/ci/results`,
    method: 'GET',
    // An address can't ask for something else than data.
    data: { ...query, retun_json: true, initial },
    id,
    retry,
    events: false,
  });
  // A page in place of data.
  if (!answer || typeof answer !== 'object') throw new HttpFailure(200, { data: answer });
  return accepted(answer).ads;
}

/** Leads to the company's own site. */
export const getQuoteUrl = (uid: number): string => `${baseUrl()}/r/?id=${uid}i`;
