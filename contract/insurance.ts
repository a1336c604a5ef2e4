import { creditLevels } from './cards.ts';
import type { ExpertEntry } from './experts.ts';

export const insuranceTypes = { car: 'Car Insurance', home: 'Home Insurance', renter: 'Renters Insurance' } as const;
export type InsuranceType = keyof typeof insuranceTypes;

/** What a driver's license can be, as it is sent and as it is shown. */
export const licenses = {
  active: 'Active',
  permit: 'Learner’s permit',
  expired: 'Expired',
  suspended: 'Suspended',
} as const;

/** By the youngest of each group. */
export const ageGroups = {
  16: 'Under 25',
  25: '25 to 34',
  35: '35 to 49',
  50: '50 to 64',
  65: '65 and older',
} as const;
export const creditGroups = { excellent: 'Excellent', good: 'Good', fair: 'Fair', bad: 'Bad' } as const;

/** Insurers group scores as card issuers do. The words of the score's own scale are others. */
export const creditGroupOf = (score: number | null | undefined): string | undefined =>
  score ? creditLevels.find(({ low }) => score >= low)?.name.toLowerCase() : undefined;

/** What decides over a quote, as it stands in an address: "1" for yes and "0" for no, and nothing where it isn't known. */
export interface QuoteFilters {
  type?: string;
  zip?: string;
  age?: string;
  score?: string;
  currently_insured?: string;
  /** Owns the home, or rents it. */
  ho?: string;
  /** In the past three years, like `dui`. */
  accident?: string;
  dui?: string;
  sr_22?: string;
  license?: string;
}

export interface InsuranceOffer {
  /** Of the company. */
  id: number;
  name: string;
  headline: string;
  points: string[];
  /** What people like this one usually pay, in dollars. */
  monthly: number;
  rating: number;
  reviews: number;
  /** Of its profile. */
  slug: string;
}

/** A company on the page of the cheapest ones. */
export interface InsuranceCompany extends InsuranceOffer {
  /** What it costs less for than all others. */
  filter_category?: string;
  /** Its place among all companies, for those who pay least there. */
  rank_gender_num: number;
  rank_gender: string;
  rank_agegroup_num: number;
  rank_agegroup: string;
}

/** Who is the cheapest for whom. */
export interface CheapestFor {
  id: number;
  name: string;
  avatar: string;
  category: string;
  monthly: number;
  slug: string;
  /** Leads to the partner's site. */
  redirect: boolean;
}

export interface CheapInsurancePage {
  intro: string;
  companies: InsuranceCompany[];
  ccibw: CheapestFor[];
  footer_data: { title?: string; content?: string };
  experts: ExpertEntry[];
  expertsheader: string;
}

export interface InsuranceCalls {
  /** Also the address of a page: only with `retun_json` it answers with data. The cheapest comes first. */
  'GET /ci/results': {
    data: QuoteFilters & { retun_json: true; initial?: true; viewid?: string };
    answer: { ads: InsuranceOffer[] };
  };
  'GET /d2/cheap-car-insurance/data.json': { answer: CheapInsurancePage };
}
