import type { Reply } from '../../../contract/calls.ts';
import type { InsuranceOffer, QuoteFilters } from '../../../contract/insurance.ts';
import { baseUrl } from '../core/addresses';
import { accepted } from '../data/data-module';
import { HttpFailure } from '../http/failure';
import { $http } from '../http/http-module';

/** The filters and all other parameters of the page's address, which are passed on to the service. */
export type QuoteQuery = QuoteFilters & Record<string, string | undefined>;

interface Options {
  id?: string;
  retry?: number;
  initial?: true;
}

/** Loads the quotes that insurers offer for these filters. */
export async function GetQuotes(query: QuoteQuery, { id, retry, initial }: Options = {}): Promise<InsuranceOffer[]> {
  const answer = await $http<Reply<'GET /ci/results'>>({
    url: `${baseUrl()}/ci/results`,
    method: 'GET',
    // `retun_json` comes last, so that the address can't replace it and get a page instead of data.
    data: { ...query, retun_json: true, initial },
    id,
    retry,
    events: false,
  });
  // The service has answered with a page instead of data.
  if (!answer || typeof answer !== 'object') throw new HttpFailure(200, { data: answer });
  return accepted(answer).ads;
}

/** The address that leads to the company's own site. */
export const getQuoteUrl = (uid: number): string => `${baseUrl()}/r/?id=${uid}i`;
