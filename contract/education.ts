import type { CardRecord } from './cards.ts';
import type { EduPerson, ExpertEntry } from './experts.ts';
import type { QuestionsPage } from './questions.ts';

/** An article as lists show it. */
export interface EduTile {
  /** The address of the article, which is a full URL if it is on another site. */
  slug: string;
  /** With markup. */
  title: string;
  image?: string;
}

export interface EduLink {
  url: string;
  label: string;
}

/** The first page of the education section. */
export interface EduLanding {
  studies: EduTile[];
  /** Short answers to common questions. */
  aw: EduTile[];
  /** Pages of public bodies. */
  bp: EduTile[];
  /** Editors' reviews. */
  rw: EduTile[];
  guides: EduTile[];
}

export interface EduPost {
  slug?: string;
  title: string;
  /** Markup: how the article begins. */
  content: string;
}

export interface EduListing {
  title: string;
  thumbnail: string;
  posts: EduPost[];
  /** Addresses. */
  pagination_older?: string;
  pagination_newer?: string;
  popularArticles: EduLink[];
  related_cat_title: string;
  relatedCategories: EduLink[];
  icon_links: { link: string; icon: string; alt: string }[];
}

/** A table for the element whose `data-ts-id` is `id`. */
export interface EduTable {
  id: string;
  list: {
    /** `text` is markup. */
    headers: { text: string; sorted_by?: boolean }[];
    rows: string[][];
  };
  /** The column that the search looks through. */
  index: number;
  download?: boolean | number | string;
}

/** A chart for the element whose `data-h-chart-id` is `chartId`. */
export interface EduChart {
  chartId: string;
  title: string;
  chartData: { label: string; value: number; rawValue: string }[];
  /** The value that fills the whole width. Without it, this is the largest value. */
  chartMax?: number;
  hasToolTip?: boolean;
  tooltipLabel?: string;
}

/** A map for the element whose `data-map-id` is `mapId`. */
export interface EduMap {
  mapId: string;
  title: string;
  /** The labels, and then a row for each state: its name and its value in percent. */
  table: [string, string | number][];
}

export interface EduArticle {
  slug: string;
  title: string;
  sub_title?: string;
  /** "v2" has the share box of the newer articles. */
  template: string;
  thumbnail?: string;
  author: EduPerson;
  fact_checker?: EduPerson;
  date: string;
  /** The date as screen readers read it aloud. */
  lng_date: string;
  /** Markup, with placeholder elements for tables, charts and experts. */
  content: string;
  tablesearchdata?: EduTable[];
  horizontal_charts?: EduChart[];
  state_maps?: EduMap[];
  experts?: { back_link_text: string; more_text: string; list: ExpertEntry[] };
  is_card_review?: boolean;
  /** The card that is reviewed. */
  card?: CardRecord;
  crd_rev_ed_rat?: number;
  crd_rev_pros?: string[];
  crd_rev_cons?: string[];
  proddisclosure?: string;
  /** The questions that readers asked about the article. */
  qna_header: string;
  qnadata: QuestionsPage;
  pagination: { previous?: EduLink; next?: EduLink };
  related_cat_title: string;
  relatedCategories: EduLink[];
}

export interface HotelPrograms {
  best_program: string;
  best_program_score: number;
  runn_program: string;
  runn_program_score: number;
}

export interface EducationCalls {
  'GET education/landing': { answer: EduLanding };
  /** `page` counts from 1. The newest articles come first. */
  'GET education/list': { data: { kind: 'studies' | 'reviews' | 'aw'; page?: string }; answer: EduListing };
  /** `article` is null when there is none at this address. */
  'GET education/article': { data: { slug: string }; answer: { article: EduArticle | null } };
  /** `spending`: dollars spent on hotels in a year. */
  'GET education/hotel-programs': { data: { spending: number }; answer: HotelPrograms };
  /** Records whether the item with this id helped the reader. */
  'POST education/helpful': { data: { id: string; type: string; helpful: boolean }; answer: object };
}
