import { type Address, RouteGuard } from '../page/route-guard';

/** Where a list stands: its page, what may follow, and the filters. */
export interface ListingAddress {
  base: string;
  /** A special page, or an institution. */
  place: string;
  query: Readonly<Record<string, string | undefined>>;
}

/** The address is all that a list begins with. The products come after the page, which shows meanwhile what can be filtered. */
export class ListingGuard extends RouteGuard<ListingAddress> {
  override readonly access = 'any';

  onEnter({ segments, query }: Address): Promise<ListingAddress> {
    const [base = '', place = ''] = segments;
    return Promise.resolve({ base, place, query });
  }
}
