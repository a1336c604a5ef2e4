import type { CardSearchCalls, SearchCard } from '../../../contract/card-search.ts';
import { API } from '../../shared/api/api';
import { DataModule } from '../../shared/data/data-module';

/** Loads all cards once. The filters then work on the phone. */
export async function SearchCardsFetch(): Promise<SearchCard[]> {
  const ask = () => API.fetchV2({ needs_session: false, events: false, retry: 1, action: 'cards/search' });
  return (await DataModule.ResponseAsk<CardSearchCalls['cards/search']['answer']>('search-cards', ask)).cards;
}
