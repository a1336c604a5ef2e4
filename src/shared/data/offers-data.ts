/*
 * Callers share one held answer until it expires, the data changes or it is removed under its full
 * key, `response:/offers-data`.
 */
import type { OffersRecord } from '../../../contract/offers.ts';
import { API } from '../api/api';
import { DataModule } from './data-module';

/** The lenders' offers for the member. */
export const GetOffers = (): Promise<OffersRecord> =>
  DataModule.ResponseAsk('offers-data', () => API.fetch({ data: { action: 'get-offers' }, retry: 1, silent: true }));

export const GetOffersClear = (): void => DataModule.Remove('response:/offers-data');
