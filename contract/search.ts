/** A company, or somebody with a profile. */
export interface InstitutionResult {
  link: string;
  /** Markup. */
  name: string;
  /** What they do, and where. */
  info: string;
  /** A member of our community, and their user name there. */
  member?: true;
  username?: string;
}

export interface OfferResult {
  link: string;
  name: string;
  /** The company that offers the product. */
  info: string;
}

export interface ArticleResult {
  /** Relative to the service's own address. */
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
  /** The lists, the one with the best result first. */
  order: ('instRes' | 'offersRes' | 'coreRes')[];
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
  /** The list that a refinement belongs to, and the refinement's key. */
  kind?: 'offers' | 'inst';
  key?: string;
  /** The number of results wanted for each kind. */
  inst: number;
  offers: number;
  articles: number;
}

/** Either the heading of a group, or a result. */
export interface Suggestion {
  cat?: string;
  label?: 'Answer' | 'Glossary' | 'Article';
  /** The explanation of a term from the glossary, which has no page of its own. */
  text?: string;
  name?: string;
  url?: string;
  /** Set for stocks, which have no label. */
  symbol?: string;
}

export interface SearchCalls {
  'GET search/site': { data: SiteSearchRequest; answer: SiteSearch };
  'GET search/suggestions': { data: { q: string }; answer: { resultData: Suggestion[] } };
}
