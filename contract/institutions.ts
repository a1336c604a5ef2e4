/** The directories, by the name of what they list. */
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
  /** With the number of its branches. */
  address_detail?: string;
  lat?: number;
  lng?: number;
  phone?: string;
  website?: string;
  /** Markup. "[chop]" and "[mobilechop]" say where it is cut. */
  description: string;
  descriptionMore?: string;
  specialities: NamedLink[];
  policies?: NamedLink[];
  products?: NamedLink[];
  branches?: string[];
  rating: number;
  reviews: number;
  answers: number;
  /** What follows "/profile/" in the address of its profile. */
  inst_slug: string;
  city: string;
  state: string;
  award?: string;
  credentials?: string;
}
