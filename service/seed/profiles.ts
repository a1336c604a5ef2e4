/*
 * Holds the fixed sample data behind the profile pages: careers of professionals, the comparison
 * page for each kind of product, the authors and a few members. Nothing is computed beyond
 * spreading objects when the module loads. Blank objects with empty lists are laid down first and
 * a person's own values go over them, so an entry spells out just what differs. Careers are found
 * by a person's name, while authors and members are lists whose entries carry an id. Names also
 * link the data: a member's recommendations mention professionals and companies by name, so
 * renaming one means searching for it here.
 */
import type { AuthorProfile, ProfessionalProfile, UserProfile } from '../../contract/profiles.ts';

/**
 * Picked from the contract instead of written out, so a changed field there shows up here as a
 * type error. `Pick` keeps optional fields optional, which is why `noCareer` may leave out
 * `parent_company` and `license`.
 */
type Career = Pick<
  ProfessionalProfile,
  | 'parent_company'
  | 'team'
  | 'experience'
  | 'useful'
  | 'top_areas_served'
  | 'education'
  | 'credentials'
  | 'organizations'
  | 'languages'
  | 'license'
>;

/**
 * A complete career with nothing in it, to put beneath the partial entries of `careers`. With
 * Rosalind Baker's entry spread over it, `useful` stays 0 and `education` stays empty, while her
 * team of three replaces the empty one. A spread replaces whole values, so an entry that has
 * `experience` must give both numbers, as Nora Silverwood's does with 0 transactions. Copies made
 * by spreading share these arrays; changing one in place would change it for everybody.
 */
export const noCareer: Career = {
  team: [],
  experience: { years: 0, transactions: 0 },
  useful: 0,
  top_areas_served: [],
  education: [],
  credentials: [],
  organizations: [],
  languages: [],
};

/**
 * Three of the careers point to this very array, so a push through one of them would show in the
 * others. Miriam Castellan's entry spreads it into a new list and adds Massachusetts, which gives
 * her two areas. `cities` is a single string with commas, not a list.
 */
const capital_region = [{ state: 'New York', cities: 'Albany, Troy, Schenectady' }];

/** What professionals say about themselves, by name. The others say nothing. */
export const careers: Partial<Record<string, Partial<Career>>> = {
  'Miriam Castellan': {
    team: [
      { name: 'Tomas Ek', title: 'Associate Attorney' },
      { name: 'Grace Oduya', title: 'Paralegal' },
      { name: 'Wim Aalto', title: 'Paralegal' },
      { name: 'Rosa Quint', title: 'Office Manager' },
      { name: 'Ben Sorley', title: 'Client Intake' },
    ],
    experience: { years: 22, transactions: 640 },
    useful: 128,
    top_areas_served: [...capital_region, { state: 'Massachusetts', cities: 'Pittsfield, Springfield' }],
    education: ['J.D., Hollis School of Law', 'B.A. in History, Wexcombe College'],
    credentials: [{ code: 'NYSB', description: 'Admitted to the Bar of New York', date: '2004-06-15' }],
    organizations: ['Capital Region Legal Aid Board'],
    languages: ['English', 'Spanish'],
  },
  'Nora Silverwood': {
    experience: { years: 18, transactions: 0 },
    useful: 341,
    education: ['M.S. in Financial Planning, Wexcombe College'],
    credentials: [
      { code: 'CFP', description: 'Certified Financial Planner', date: '2010-03-01' },
      { code: 'EA', description: 'Enrolled Agent', date: '2013-09-01' },
    ],
    organizations: ['Association of Hourly Planners'],
    languages: ['English'],
  },
  'Rosalind Baker': {
    team: [
      { name: 'Amir Dahl', title: 'Home and Car' },
      { name: 'Fern Kowal', title: 'Claims' },
      { name: 'Petra Lind', title: 'Life Insurance' },
    ],
    experience: { years: 12, transactions: 8 },
    top_areas_served: capital_region,
    languages: ['English', 'Polish'],
    license: { label: 'New York License', val: 'LB-0551042' },
  },
  'Conrad Milosz': {
    parent_company: { name: 'Beacon Home Lending', href: '' },
    experience: { years: 9, transactions: 214 },
    top_areas_served: capital_region,
    languages: ['English', 'Polish', 'German'],
    license: { label: 'NMLS', val: '5550142' },
  },
  'Isla Drummond': {
    team: [
      { name: 'Noor Haddad', title: 'Buyer’s Agent' },
      { name: 'Jonas Weir', title: 'Photographer' },
    ],
    experience: { years: 7, transactions: 96 },
    top_areas_served: capital_region,
    education: ['Certificate in Building Inspection, Hudson Trades Institute'],
    languages: ['English'],
  },
};

/** The pages that compare each kind of product. */
export const departments: Partial<Record<string, string>> = {
  Checking: '/checking-accounts',
  Savings: '/savings-accounts',
  'Prepaid Cards': '/prepaid-debit-cards',
  'Credit Cards': '/credit-cards',
  'Car Loans': '/car-loans',
  'Personal Loans': '/personal-loans',
  'Home Equity Loans': '/home-equity-loans',
  'Home Loans': '/mortgage-rates',
  Refinancing: '/mortgage-rates?pt=r',
  'Fixed-Rate Mortgages': '/mortgage-rates',
  Certificates: '/cd-rates',
};

/**
 * What has to be written down for an author. The three omitted fields must be added before this is
 * a full `AuthorProfile`; the address is kept as a plain optional `email`, which only Edith
 * Marlowe has.
 */
type AuthorSeed = Omit<AuthorProfile, 'type' | 'top_editors' | 'contact'> & { email?: string };

/**
 * Must be spread first in an author, because later keys win; placed last, it would wipe out the
 * lists given before it. Tilda Brock names none of these lists, so all of hers are empty. Single
 * values such as `userdesc` and `answers_total` aren't covered, and each author states them.
 */
const nothing = {
  quotes: [],
  articles: [],
  answers_pages: [],
  policies: [],
  education: [],
  organizations: [],
  languages: [],
  credentials: [],
  awards: [],
  publications: [],
  achievements: [],
  certificates: [],
  courses: [],
  projects: [],
};

/**
 * `userdesc` is HTML with its own paragraph tags, or null for an author without a description.
 * `answers_total` is a figure of its own and isn't counted from `answers_pages`: Edith Marlowe has
 * 128 answers but one page listed. The list isn't sorted by id, so look an author up by id and not
 * by position.
 */
export const authors: AuthorSeed[] = [
  {
    ...nothing,
    id: '5501',
    name: 'Edith Marlowe',
    job_title: 'Credit Card Editor',
    other_names: 'E. J. Marlowe',
    city: 'Albany',
    state: 'NY',
    email: 'edith@quillfin.example',
    userdesc:
      '<p>Edith has written about credit since the day a bank got her own report wrong. It took her eleven letters to have it put right, and she still has all of them.</p><p>At Quillfin she explains how scores are made, what lenders really read, and which letters work. Before that she spent nine years on the consumer desk of a newspaper in Troy, where readers brought her their bills in shoeboxes.</p>',
    quotes: ['A credit score is a habit, written as a number.'],
    videourl: '/edith-marlowe',
    articles: [
      { permalink: '/edu/how-credit-scores-work', title: 'How Credit Scores Work' },
      { permalink: '/edu/dispute-an-error', title: 'How to Dispute an Error on Your Report' },
      { permalink: '/edu/credit-utilization', title: 'Credit utilization: the quickest way to a better score' },
    ],
    answers_pages: [{ permalink: '/edu/does-checking-hurt', question: 'Does checking my own score hurt it?' }],
    policies: ['Credit reports', 'Credit cards', 'Debt'],
    education: ['B.A. in Journalism, Wexcombe College'],
    languages: ['English', 'French'],
    credentials: [{ description: 'Accredited Financial Counselor' }],
    awards: [
      { name: 'Plain Words Prize', date: '2024-05-01', description: 'For a series on letters from collectors' },
      { name: 'Consumer Desk of the Year', date: '2019-11-01' },
    ],
    publications: [{ name: 'Eleven Letters', date: '2021-09-01', description: 'Hudson House' }],
    answers_total: 128,
  },
  {
    ...nothing,
    id: '5502',
    name: 'Samuel Okonjo',
    job_title: 'Quillfin Editor',
    city: 'New York',
    state: 'NY',
    userdesc:
      '<p>Samuel reads the fee schedules of banks so that nobody else has to. He has opened, and closed, more than sixty accounts.</p>',
    articles: [{ permalink: '/edu/choose-a-bank', title: 'How to Choose a Bank' }],
    policies: ['Banking', 'Savings'],
    languages: ['English'],
    answers_total: 1,
  },
  {
    ...nothing,
    id: '5401',
    name: 'Delia Marchetti',
    job_title: 'Car Insurance Writer',
    city: 'Detroit',
    state: 'MI',
    userdesc: '<p>Delia has written about cars, and what they cost after they are paid, for twelve years.</p>',
    policies: ['Car insurance', 'Car loans'],
    education: ['B.A. in Economics, Wexcombe College'],
    languages: ['English', 'Italian'],
    answers_total: 64,
  },
  {
    ...nothing,
    id: '5402',
    name: 'Samir Holt',
    job_title: 'Credit & Debt Editor',
    city: 'Albany',
    state: 'NY',
    userdesc: '<p>Samir read his first credit report at nineteen, and found two mistakes in it.</p>',
    policies: ['Credit reports', 'Debt'],
    languages: ['English', 'Arabic'],
    credentials: [{ description: 'Accredited Financial Counselor' }],
    answers_total: 91,
  },
  {
    ...nothing,
    id: '5403',
    name: 'Ingrid Palomares',
    job_title: 'Home Loans Writer',
    city: 'Houston',
    state: 'TX',
    userdesc: '<p>Ingrid spent nine years on the other side of the desk, approving mortgages.</p>',
    policies: ['Mortgages', 'Home equity'],
    languages: ['English', 'Spanish'],
    answers_total: 47,
  },
  {
    ...nothing,
    id: '5404',
    name: 'Wesley Okonjo',
    job_title: 'Senior Researcher',
    city: 'Boston',
    state: 'MA',
    userdesc: '<p>Wesley tries every budget that he recommends, for at least three months.</p>',
    policies: ['Savings', 'Budgets'],
    languages: ['English'],
    answers_total: 38,
  },
  {
    ...nothing,
    id: '5503',
    name: 'Tilda Brock',
    job_title: 'Home and Family Writer',
    city: 'Boston',
    state: 'MA',
    userdesc: null,
    answers_total: 0,
  },
];

/**
 * Both recommendation lists are omitted before they are declared again as names. An intersection
 * doesn't replace a property: without the omission, a value would have to fit the contract's type
 * and `string[]` at once.
 */
type MemberSeed = Omit<
  UserProfile,
  'type' | 'contact' | 'answers_total' | 'userdesc' | 'recommended' | 'not_recommended'
> & {
  /**
   * Left out when there is none, as for Lena F., whereas her job title, city and state are given
   * as empty strings.
   */
  url?: string;
  /** The names of recommended profiles. */
  recommended: string[];
  /**
   * Names too. They are plain strings, so the compiler won't notice one that is misspelled or no
   * longer matches a profile.
   */
  not_recommended: string[];
};

/**
 * The same idea as `nothing`, for members: no lists filled and nobody's vote for `useful`. Lena F.
 * starts from it and adds only her id, name and blank texts. Ruben H. gives all six values himself
 * and doesn't need it.
 */
const silent = { education: [], credentials: [], languages: [], useful: 0, recommended: [], not_recommended: [] };

/** Members whose public profile shows more than their name. */
export const publicMembers: MemberSeed[] = [
  {
    id: '5601',
    name: 'Ruben H.',
    job_title: 'Bookkeeper',
    other_names: 'The man with the folders',
    city: 'Troy',
    state: 'NY',
    url: 'https://ruben.example',
    education: ['Certificate in Bookkeeping, Hudson Trades Institute'],
    credentials: [{ code: 'CB', description: 'Certified Bookkeeper', date: '2015-04-20' }],
    languages: ['English', 'Spanish'],
    useful: 212,
    recommended: ['Harbor Bank', 'Nora Silverwood'],
    not_recommended: ['Beacon Home Lending'],
  },
  { ...silent, id: '5602', name: 'Lena F.', job_title: '', city: '', state: '' },
];
