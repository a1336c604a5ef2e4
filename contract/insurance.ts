import { creditLevels } from './cards.ts';
import type { ExpertEntry } from './experts.ts';

export const insuranceTypes = { car: 'Car Insurance', home: 'Home Insurance', renter: 'Renters Insurance' } as const;
export type InsuranceType = keyof typeof insuranceTypes;

/** The kinds of driver's licenses, with the text for each. */
export const licenses = {
  active: 'Active',
  permit: 'Learner’s permit',
  expired: 'Expired',
  suspended: 'Suspended',
} as const;

/** Age groups by the youngest age in each. */
export const ageGroups = {
  16: 'Under 25',
  25: '25 to 34',
  35: '35 to 49',
  50: '50 to 64',
  65: '65 and older',
} as const;
export const creditGroups = { excellent: 'Excellent', good: 'Good', fair: 'Fair', bad: 'Bad' } as const;

/** Insurers use the same groups as card issuers, not the bands of the score itself. */
export const creditGroupOf = (score: number | null | undefined): string | undefined =>
  score ? creditLevels.find(({ low }) => score >= low)?.name.toLowerCase() : undefined;

/** What a quote depends on, as written in an address: "1" for yes, "0" for no, and nothing if it isn't known. */
export interface QuoteFilters {
  type?: string;
  zip?: string;
  age?: string;
  score?: string;
  currently_insured?: string;
  /** Whether the driver owns a home or rents it. */
  ho?: string;
  /** Whether there was an accident in the past three years. `dui` covers the same years. */
  accident?: string;
  dui?: string;
  sr_22?: string;
  license?: string;
}

export interface InsuranceOffer {
  /** The id of the company. */
  id: number;
  name: string;
  headline: string;
  points: string[];
  /** What similar people usually pay a month, in dollars. */
  monthly: number;
  rating: number;
  reviews: number;
  /** The slug of the company's profile. */
  slug: string;
}

/** A company on the page of the cheapest companies. */
export interface InsuranceCompany extends InsuranceOffer {
  /** The group of drivers for which the company is cheaper than all others. */
  filter_category?: string;
  /** The company's rank among all companies, for the gender and then for the age group that pay least there. */
  rank_gender_num: number;
  rank_gender: string;
  rank_agegroup_num: number;
  rank_agegroup: string;
}

/** The cheapest company for one group of drivers. */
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
  /**
   * This is also the address of a page, so only a request with `retun_json` gets data. The cheapest offer comes first.
   */
  'GET /ci/results': {
    data: QuoteFilters & { retun_json: true; initial?: true; viewid?: string };
    answer: { ads: InsuranceOffer[] };
  };
  'GET /d2/cheap-car-insurance/data.json': { answer: CheapInsurancePage };
}
