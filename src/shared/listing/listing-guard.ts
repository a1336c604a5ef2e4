import { type Address, RouteGuard } from '../page/route-guard';

/** The parts of a list's address: the page, what may follow it, and the filters. */
export interface ListingAddress {
  base: string;
  /** The name of a special page, or of an institution. */
  place: string;
  query: Readonly<Record<string, string | undefined>>;
}

/** A list page only needs its address. The products load afterwards, while the filters are already visible. */
export class ListingGuard extends RouteGuard<ListingAddress> {
  override readonly access = 'any';

  onEnter({ segments, query }: Address): Promise<ListingAddress> {
    const [base = '', place = ''] = segments;
    return Promise.resolve({ base, place, query });
  }
}
