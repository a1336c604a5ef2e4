import type { ExpertEntry } from './experts.ts';
/** The directories, named after what they list. */
export type DirectoryName = 'attorneys' | 'banks' | 'financial-advisors' | 'insurances' | 'mortgages' | 'real-estate';

/** The kinds of profile pages. */
export type ProfileType =
  | 'attorney'
  | 'author'
  | 'bank'
  | 'financial'
  | 'financialadvisor'
  | 'insurance'
  | 'mortgagebroker'
  | 'realestateagent'
  | 'user';

/** "ic" an insurance company, "ib" an insurance agent, "bk" a bank, "cu" a credit union, "pr" another professional. */
export type InstitutionKind = 'ic' | 'ib' | 'bk' | 'cu' | 'mc' | 'pr';

export interface NamedLink {
  name: string;
  link?: string;
}

/** An institution or a professional, as a directory lists it. */
export interface InstitutionRecord {
  id: number;
  name: string;
  title?: string;
  type: InstitutionKind;
  /** "Bank", "Credit Union", "Financial Company", "Mortgage Company", "Insurance Company"; professionals have none. */
  pdt_type?: string;
  avatar?: string;
  address?: string;
  /** The address with the number of branches. */
  address_detail?: string;
  /** The address with the branch nearest to the searched place. */
  address_branch_details?: string;
  /** The distance to that branch, and a link to directions. */
  distance?: string;
  distanceUrl?: string;
  lat?: number;
  lng?: number;
  phone?: string;
  website?: string;
  /** Markup. "[chop]" and "[mobilechop]" mark where it is cut off. */
  description: string;
  descriptionMore?: string;
  specialities: NamedLink[];
  policies?: NamedLink[];
  products?: NamedLink[];
  branches?: string[];
  rating: number;
  reviews: number;
  answers: number;
  /** The part of the profile's address after "/profile/". */
  inst_slug: string;
  city: string;
  state: string;
  award?: string;
  credentials?: string;
  /** The insurer gives quotes on its own site. */
  quotes?: true;
}

/** One choice in a filter. */
export interface FilterEntry {
  text: string;
  /** The value that the list request sends for this choice. Without it, the request sends `text`. */
  param?: string;
  checked?: boolean;
  /** Checked again after a reset. */
  default?: boolean;
  /** The address already contains this speciality. */
  bysp?: boolean;
  hidden?: boolean;
  /** The choice as a part of the page's address. */
  path?: string;
}

export interface LabeledLink {
  href: string;
  label: string;
}

/** Links to related pages, in one group or two. */
export interface CrossLinkData {
  links: LabeledLink[];
  others?: { links?: LabeledLink[] };
}

/** What a directory shows beside its list. */
export interface DirectoryPage {
  directory: DirectoryName;
  /** The first part of its address. */
  base: string;
  /** Plural; may have markup. */
  pageName: string;
  /** The parts of the address, as the service reads them. */
  location?: string;
  sp?: string;
  ssp?: string;
  specialities: FilterEntry[];
  providers: FilterEntry[];
  /** What the speciality in the address means for other filters. */
  sptagfilters: { onl?: 'y' | 'n' }[];
  crosslinkTitle: string;
  crosslinks: CrossLinkData;
  experts: ExpertEntry[];
  /** Only on pages with a single author. */
  author?: { name: string; url: string; bio: string; updated: string };
}

/** Lists are separated by commas. "n" means that the member removed a filter that the address implies. */
export interface DirectoryQuery {
  directory: DirectoryName;
  /** 3: only results that are about cars. */
  hr?: number;
  sp?: string;
  it?: string;
  onl?: 'y' | 'n';
  loc?: string;
  name?: string;
  srt?: string;
  page?: number;
  referer?: string;
}

/** The facts that decide who can join a credit union. */
export interface Eligibility {
  /** The state where they live, work or study, in two letters. */
  state: string;
  /** The member or somebody in their family serves or served in the military. */
  military: boolean;
  teacher: boolean;
}

export type MemberGroup = 'military' | 'teacher';

/** "loc": results near a place. "custom" and "custom-loc" bring their own markup. */
export interface IntroRecord {
  type: 'loc' | 'all' | 'custom' | 'custom-loc';
  /** The number with its noun: "12 banks". */
  count?: string;
  loc?: string;
  inst?: string;
  content?: string;
  reset?: boolean;
}

export interface DirectoryList {
  people: InstitutionRecord[];
  intro: string | IntroRecord;
  total: number;
  page: number;
  pages: number;
  /** There is no place with the requested name. */
  unknown_place?: true;
}

export interface NearbyBranch {
  id: number;
  /** The place of the branch; empty for the institution's own address. */
  nearby: string;
  distance: string;
  distanceUrl: string;
}

/** Visitors can make all of these calls. */
export interface InstitutionCalls {
  /** `path` is the page's address, without its query. */
  'get-directory': { data: { path: string }; answer: DirectoryPage };
  'search-institutions': { data: DirectoryQuery; answer: DirectoryList };
  /** For each institution, its branch near a place, if it has one there. */
  'Search.GetNearby': { data: { ids: string; loc: string }; answer: NearbyBranch[] };
  /** Places that begin with the typed text. */
  'GET /ac/': { data: { t: 'loc'; term: string }; answer: string[] };
}
