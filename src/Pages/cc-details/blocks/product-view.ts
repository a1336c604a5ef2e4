import type { Score } from '../../../shared/cards/rating-bars';

/** A part of the page that one can jump to, by the id of its element. */
export interface Section {
  section: string;
  name: string;
  /** For screen readers, where the name says too little. */
  label?: string;
}

/** What both pages say of their product, around what only one of them has. */
export interface ProductView {
  /** By which it is counted. */
  id: string;
  name: string;
  issuer: string;
  /** The lists that it stands in: of its kind, and of its issuer. */
  lists: { text: string; address: string }[];
  sponsored: boolean;
  /** Where one applies, with the ids of this view. */
  apply(ids: { viewId: string; clickId: string }): string;
  /** The issuer's page of rates and fees. */
  rates?: string;
  terms_apply?: boolean;
  /** Our own rating, and what it is made of. */
  qf_rating: number | null;
  scores: readonly Score[];
  /** Markup: how we came to it. */
  rating_intro?: string;
  /** What reviews and questions are about. */
  reviewed: { pid: string; name: string };
  referer: string;
}
