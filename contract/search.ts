/** A company, or somebody with a profile. */
export interface InstitutionResult {
  link: string;
  /** Markup. */
  name: string;
  /** What they do, and where. */
  info: string;
  /** Somebody of our community, who goes by this name there. */
  member?: true;
  username?: string;
}

export interface OfferResult {
  link: string;
  name: string;
  /** Who offers it. */
  info: string;
}

export interface ArticleResult {
  /** Below the service's own address. */
  link: string;
  /** Markup. */
  title: string;
  info?: string;
}

/** Narrows the results to one kind. */
export interface Refinement {
  key: string;
  value: string;
}

export interface SiteSearch {
  instRes: InstitutionResult[];
  offersRes: OfferResult[];
  coreRes: ArticleResult[];
  refine_offers: Refinement[];
  refine_institutions: Refinement[];
  showMoreInst: boolean;
  showMoreOffers: boolean;
  showMoreResult: boolean;
}

export interface SiteSearchRequest {
  q: string;
  /** With the key of a refinement: which list it is from. */
  kind?: 'offers' | 'inst';
  key?: string;
  /** How many of each are wanted. */
  inst: number;
  offers: number;
  articles: number;
}

/** Either the heading of a group, or a result. */
export interface Suggestion {
  cat?: string;
  label?: 'Answer' | 'Article';
  name?: string;
  url?: string;
  /** Of a stock, which has no label. */
  symbol?: string;
}

export interface SearchCalls {
  'GET search/site': { data: SiteSearchRequest; answer: SiteSearch };
  'GET search/suggestions': { data: { q: string }; answer: { resultData: Suggestion[] } };
}
