import type { Eligibility, ProfileType } from './institutions.ts';
import type { QuestionCalls, QuestionsPage } from './questions.ts';
import type { NeedsSignIn, ReviewsPage } from './ratings.ts';

export type Profession = 'attorney' | 'financialadvisor' | 'insurance' | 'mortgagebroker' | 'realestateagent';

export interface Link {
  href: string;
  name: string;
}

/** Times of day in UTC, "02:00 PM". Without them, the place is closed on these days. */
export interface OpeningHours {
  days: string;
  start_time_utc?: string;
  end_time_utc?: string;
}

export interface PhoneRecord {
  label?: string;
  /** Ten digits. */
  number: string;
}

export interface PlaceRecord {
  name?: string;
  street: string;
  /** "Albany, NY 12207". */
  city: string;
  phone?: string;
}

export interface ContactRecord {
  phones: PhoneRecord[];
  email?: string;
  url?: string;
  always_open: 'Y' | 'N';
  openhours: OpeningHours[];
  addresses: PlaceRecord[];
  /** We know where the addresses are, so people can ask for the one that is near them. */
  has_branches?: boolean;
}

/** Something that members or companies say about themselves, such as "Licensed in: NY, VT". */
export interface ProfileDetail {
  name: string;
  text: string;
  href?: string;
}

export interface ProfileRecord {
  type: ProfileType;
  id: string;
  name: string;
  avatar?: string;
  city: string;
  state: string;
  /** May have markup, with links to the sections of its page: "#reviews". */
  userdesc: string | null;
  details?: ProfileDetail[];
  contact: ContactRecord;
  /** Members can send a message even if no address is shown. */
  native_user?: boolean;
}

/** A profile that members can review and ask questions. */
export interface ReviewedProfile extends ProfileRecord {
  discontinued: boolean;
  reviews: ReviewsPage;
  qna: QuestionsPage;
  pagination: { prev?: Link; next?: Link };
  /** The directories that list the profile, the widest first. */
  breadcrumb: Link[];
  /** The insurance policies that they offer. */
  policies: string[];
  best_award_type?: string;
}

/**
 * null until the visitor has answered the questions about themselves; "maybe" if it also depends on something that we
 * don't ask, such as their town or their employer.
 */
export type Eligible = boolean | 'maybe' | null;

export interface CompanyProfile extends ReviewedProfile {
  type: 'bank' | 'financial';
  /** Such as "Credit Union" or "Attorney". */
  pdt_type?: string;
  /** The addresses of pages about what they offer, by its name. */
  departments: Partial<Record<string, string>>;
  best_pages: { URI: string; NAME: string }[];
  /** For credit unions: whether the visitor can join. It is missing if it doesn't depend on anything that we ask. */
  eligible?: Eligible;
}

export interface TeamMember {
  name: string;
  title: string;
}

export interface ProfessionalProfile extends ReviewedProfile {
  type: Profession;
  job_title: string;
  parent_company?: Link;
  team: TeamMember[];
  experience: { years: number; transactions: number };
  /** How many people found their answers helpful. */
  useful: number;
  top_areas_served: { state: string; cities: string }[];
  education: string[];
  credentials: { code: string; description: string; date: string }[];
  organizations: string[];
  languages: string[];
  license?: { label: string; val: string };
}

export interface DatedEntry {
  name: string;
  date?: string;
  description?: string;
}

export interface AuthorProfile extends ProfileRecord {
  type: 'author';
  job_title: string;
  other_names?: string;
  /** The address of a video in which they speak. */
  videourl?: string;
  quotes: string[];
  articles: { permalink: string; title: string }[];
  answers_pages: { permalink: string; question: string }[];
  policies: string[];
  education: string[];
  organizations: string[];
  languages: string[];
  credentials: { description: string }[];
  awards: DatedEntry[];
  publications: DatedEntry[];
  achievements: DatedEntry[];
  certificates: string[];
  courses: DatedEntry[];
  projects: DatedEntry[];
  answers_total: number;
  top_editors: { profile_url: string; avatar?: string; name: string; title?: string }[];
}

export interface Recommendation extends Link {
  /** The person behind the recommended profile, if it is a person. */
  person_name?: string;
  avatar?: string;
  /** Their job or kind of company. */
  title: string;
}

/** A member who reviews and answers in public. */
export interface UserProfile extends ProfileRecord {
  type: 'user';
  job_title: string;
  other_names?: string;
  education: string[];
  credentials: { code: string; description: string; date: string }[];
  languages: string[];
  answers_total: number;
  /** How many people found the answers helpful. */
  useful: number;
  recommended: Recommendation[];
  not_recommended: Recommendation[];
}

export type AnyProfile = CompanyProfile | ProfessionalProfile | AuthorProfile | UserProfile;

/**
 * What the address of a profile can ask for: a page of its questions, or the id of a question, an answer or a review.
 */
export interface ProfileQuery {
  p?: string;
  question_id?: string;
  answer_id?: string;
  review?: string;
}

export interface ProfilesCalls extends QuestionCalls {
  /** The `id` is digits and an "i", with an "m" in front for members. */
  'GET /d2/profile/:id/data.json': {
    params: { id: string };
    data: { stamp?: string } & ProfileQuery;
    answer: AnyProfile;
  };
  'GET /d2/profile/:id/data-p:p.json': {
    params: { id: string; p: string };
    data: { stamp?: string };
    answer: AnyProfile;
  };
  /** `name` and `email` come from visitors. For members, the service knows them. */
  'Profile.SendMessage': {
    data: { id: string; message: string; name?: string; email?: string };
    answer: object;
    refused: NeedsSignIn;
  };
  /** What the member or visitor has said about themselves. All profiles and lists of credit unions use it. */
  'Profile.GetEligibility': { answer: Partial<Eligibility> };
  /** Answers that are left out stay as they are. */
  'Profile.SaveEligibility': { data: Partial<Eligibility>; answer: object };
}
