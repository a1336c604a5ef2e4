import type { Score } from '../../../shared/cards/rating-bars';

/** A section of the page that can be scrolled to by the id of its element. */
export interface Section {
  section: string;
  name: string;
  /** A clearer label for screen readers, if the visible name is too short. */
  label?: string;
}

/** What the pages of cards and of deposits both show. Each page adds what only its own product has. */
export interface ProductView {
  /** The id under which views are counted. */
  id: string;
  name: string;
  issuer: string;
  /** The issuer's part of page addresses, if it may not accept this reader. */
  must_join?: string;
  /** The lists that include the product: one by kind, one by issuer. */
  lists: { text: string; address: string }[];
  sponsored: boolean;
  /** The address to apply at, with the ids of this view. */
  apply(ids: { viewId: string; clickId: string }): string;
  /** The address of the issuer's page of rates and fees. */
  rates?: string;
  terms_apply?: boolean;
  /** Our own rating. Its categories are below. */
  qf_rating: number | null;
  scores: readonly Score[];
  /** The scores in the category where the product is best. */
  details: readonly Score[];
  /** Markup that explains how we arrived at the rating. */
  rating_intro?: string;
  /** The product that reviews and questions refer to. */
  reviewed: { pid: string; name: string };
  referer: string;
}
