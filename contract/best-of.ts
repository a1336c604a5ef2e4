import type { CardRecord } from './cards.ts';
import type { ExpertAnswer, ExpertEntry } from './experts.ts';
import type { LoanRecord, ProductRecord } from './products.ts';
import type { QuestionsPage } from './questions.ts';

type Flag = 'Y' | 'N';

/** The kind of a product. Credit cards have none. "prsn" is a personal loan, "loan" any other. */
export type BestOfKind = 'svg' | 'chkg' | 'ppd' | 'prsn' | 'loan' | 'inst';

/** A company, or its app. */
export interface BestOfCompany {
  /** User reviews, 0 to 5. */
  rating: number;
  reviews: number;
  /** Its own site or, for our own service, the page where it begins. */
  website: string;
  /** The slug of its profile, if it has one. */
  slug?: string;
  /** Our own service. */
  is_own?: boolean;
}

/** A product that the editors picked, with their comments. */
export interface BestOfProduct {
  ID: string;
  NAME: string;
  /** The company that offers it. */
  ISSUER: string;
  /** Its place in the section, from 1. */
  RANK: number;
  $product?: BestOfKind;
  /** For deposit products and loans: "Savings", "CD" and so on. */
  PDT_TYPE?: string;
  /** The id of its institution. */
  UID?: number;

  /** We are paid when somebody applies for the product. */
  QF_AFFILIATE_LINK: Flag;
  /** Who gets the paid link: "I" only members who are signed in, "O" only visitors. */
  AFFILIATE_INFLUENCE_SCOPE?: 'I' | 'O';
  /** The lender quotes a rate before somebody applies. */
  PREQUAL?: Flag;
  DISCONTINUED: Flag;
  /** "N" means that nobody can apply from here. The next two fields say the same for members and for visitors. */
  CRITICAL?: Flag;
  CRITICAL_LOGGED_IN?: Flag;
  CRITICAL_LOGGED_OUT?: Flag;
  /** The button leads to the product's details instead of the application. */
  CTA_BUTTON_TYPE?: 'learnMore';
  DETAILS_HTML_PAGE?: string;

  /** Markup. */
  EDITORS_NOTES?: string;
  /** The notes are shown among the details. */
  COLLAPSE_COMMENT?: Flag;
  /** What the headline above the figures is taken from. The texts may have markup. */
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
  /** The last part of the section's address. */
  LINK_URL: string;
  LINK_NAME: string;
  /** Markup: why these products were chosen. */
  COMMENT: string;
  cards: BestOfProduct[];
  /** The products are sorted by a rate or a fee, regardless of who pays us. */
  by_figure?: boolean;
  /** The address of the whole list that the products were chosen from. */
  sectionlink?: string;
  sectionlinkname?: string;
}

/** Compares our app with a competitor's. */
export interface BudgetCompare {
  competitor: string;
  rows: {
    name: string;
    competitor: boolean;
    /** We have it, too, but not for free. */
    premium: boolean;
  }[];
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
  /** The page covers all kinds of cards, for everybody. */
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

/** Cards grouped by what people want from them, the best first. */
export type BestCardGroups = Record<string, { cards: BestOfProduct[] }>;

export interface BestOfCalls {
  'GET /d2/best-:name/data.json': { params: { name: string }; answer: BestOfPageData };
  /** `path` is the page that shows the cards. */
  'Posts.GetBestCardDataWidget': { data: { path: string }; answer: BestCardGroups };
}
