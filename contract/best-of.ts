import type { CardRecord } from './cards.ts';
import type { ExpertAnswer, ExpertEntry } from './experts.ts';
import type { LoanRecord, ProductRecord } from './products.ts';
import type { QuestionsPage } from './questions.ts';

type Flag = 'Y' | 'N';

/** None is a credit card. */
export type BestOfKind = 'svg' | 'chkg' | 'ppd' | 'prsn' | 'inst';

/** A company, or its app. */
export interface BestOfCompany {
  /** User reviews, 0 to 5. */
  rating: number;
  reviews: number;
  /** Its own site; for our own service the page where it begins. */
  website: string;
  /** Of its profile, if it has one. */
  slug?: string;
  /** Our own service. */
  is_own?: boolean;
}

/** One pick of the editors: what they say of it, and the product as all other lists know it. */
export interface BestOfProduct {
  ID: string;
  NAME: string;
  /** Who offers it. */
  ISSUER: string;
  /** Its place in the section, from 1. */
  RANK: number;
  $product?: BestOfKind;
  /** "Savings", "CD" and so on, of a deposit product or a loan. */
  PDT_TYPE?: string;
  /** Of its institution. */
  UID?: number;

  /** We are paid when somebody applies. */
  QF_AFFILIATE_LINK: Flag;
  /** Whom the paid link is for: "I" only who is signed in, "O" only who isn't. */
  AFFILIATE_INFLUENCE_SCOPE?: 'I' | 'O';
  /** The lender tells a rate before somebody applies. */
  PREQUAL?: Flag;
  DISCONTINUED: Flag;
  /** "N": nobody can apply from here. The other two say it for members and for visitors. */
  CRITICAL?: Flag;
  CRITICAL_LOGGED_IN?: Flag;
  CRITICAL_LOGGED_OUT?: Flag;
  /** Leads to its details in place of the application. */
  CTA_BUTTON_TYPE?: 'learnMore';
  DETAILS_HTML_PAGE?: string;

  /** Markup. */
  EDITORS_NOTES?: string;
  /** The notes stand among the details. */
  COLLAPSE_COMMENT?: Flag;
  /** Where the headline above the figures comes from; the texts may have markup. */
  SPECIAL_FEATURE_TYPE?: 'Custom' | 'Use Card Promotional Data';
  SPECIAL_FEATURE_HEADLINE?: string;
  SPECIAL_FEATURE?: string;
  PROMOTIONAL_HEADLINE?: string;
  MAIN_MARKETING_BULLET?: string;
  tags?: string[];

  card?: CardRecord;
  product?: ProductRecord | LoanRecord;
  company?: BestOfCompany;
}

export interface BestOfSection {
  /** What the address of the section ends with. */
  LINK_URL: string;
  LINK_NAME: string;
  /** Markup: why these. */
  COMMENT: string;
  cards: BestOfProduct[];
  /** They stand in the order of a rate or a fee, whoever pays us. */
  by_figure?: boolean;
  /** The whole list that they were chosen from. */
  sectionlink?: string;
  sectionlinkname?: string;
}

/** Our app beside another one. */
export interface BudgetCompare {
  competitor: string;
  rows: { name: string; competitor: boolean }[];
}

export interface BestOfPageData {
  page_info: {
    URI: string;
    ID: string;
    TITLE: string;
    /** Markup. */
    DESC_CONT_SECONDARY: string;
    DESC_FTR_NEW: string;
    /** The page's own part of the breadcrumbs. */
    BRD_CRMB_TXT?: string;
    BRD_CRMB_HREF?: string;
    QUESTIONS: ExpertAnswer[];
  };
  /** "Savings", "CD", "Institution" and so on; empty for credit cards. */
  pdtType: string;
  /** Cards for everybody, of all kinds. */
  is_best_overall: boolean;
  sections: BestOfSection[];
  companyCompares?: BudgetCompare;
  qna_header: string;
  qna_data: QuestionsPage;
  expertsheader: string;
  experts: ExpertEntry[];
  relatedUriTitle: string;
  relatedUris: { URI: string; NAME: string }[];
}

/** Cards by what somebody wants from them, the best first. */
export type BestCardGroups = Record<string, { cards: BestOfProduct[] }>;

export interface BestOfCalls {
  'GET /d2/best-:name/data.json': { params: { name: string }; answer: BestOfPageData };
  /** `path`: the page that asks. */
  'Posts.GetBestCardDataWidget': { data: { path: string }; answer: BestCardGroups };
}
