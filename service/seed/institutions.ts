/*
 * Builds the directory of companies and professionals while the module loads, next to the tables
 * of words for their specialities and types. Each call of `entry` joins a few written facts with a
 * row of `kinds` and a `City`, and works out the rest, such as coordinates, ZIP code, phone and
 * website, from the id and the name. The calls share one counter, so the order of the list decides
 * the ids and, through `slugOf`, the addresses of the profiles. The tables and the counter have to
 * stand above the list, because its calls read them during loading.
 */
import type { DirectoryName, InstitutionKind, MemberGroup, ProfileType } from '../../contract/institutions.ts';
import { type City, cities } from './cities.ts';

/** A company or a professional that is listed in a directory and has a profile. */
export interface Institution {
  /**
   * Unique within the list, since each comes from the counter `next`. The 45 entries take 5301 to
   * 5345. The writers in `experts.ts` have profile addresses of the same form, with the numbers
   * 5401 to 5404, so this list has to end before it reaches those.
   */
  id: number;
  /**
   * Specialities and types have to be looked up under this key first. `estate-planning`, for
   * instance, is a speciality of both attorneys and financial advisors. Only banks and financial
   * advisors have an entry in `typeNames`, and in the other directories `types` stays empty.
   */
  directory: DirectoryName;
  /**
   * This doesn't follow from the directory. Under `insurances`, a company has the profile
   * `financial` and an agent has `insurance`, while a mortgage company in another directory is
   * `financial` too.
   */
  profile: ProfileType;
  /**
   * `isPerson` decides by this field alone: `pr` and `ib` are people, and whatever else is added
   * counts as a company until it is named there. Four rows of `kinds` share `pr`, so the kind
   * doesn't tell which directory somebody is in.
   */
  kind: InstitutionKind;
  /**
   * Comes from `kinds`, where exactly the four rows for companies have it: bank, union, insurer
   * and lender. For professionals the property is missing altogether, rather than empty.
   */
  pdt_type?: string;
  /**
   * More than a label: the website, the email address and the slug are made from it, so a new name
   * changes all three, though the id stays. `insurance.ts` also refers to its companies by this
   * name, so the spelling has to be the same there, down to the "&" in "Pennant & Vale".
   */
  name: string;
  /** For professionals. */
  title?: string;
  /**
   * One string, with commas between several credentials, as in "CFP, EA". In this list, the
   * financial advisors are the ones who have them.
   */
  credentials?: string;
  /**
   * The whole record of the main location, while `branches` has just names and doesn't repeat this
   * city. Institutions in the same city hold the same object, because `entry` takes it from
   * `cities` without copying it. A change made through one of them would show in all the others.
   */
  city: City;
  /**
   * Worked out by `placeIn`, not measured: at most 8/500, or 0.016 degrees, from the city's own
   * latitude. For Harbor Bank, 5301 * 37 leaves 8 when divided by 17, and 8 - 8 is 0, so it has
   * exactly the latitude of Albany.
   */
  lat: number;
  /**
   * At most 9/500, or 0.018 degrees, from the city's longitude. For Harbor Bank, 5301 * 53 is
   * divisible by 19, which gives -9/500, or -0.018. Since 17 and 19 have no common factor, two
   * institutions in one city get the same point only if their ids differ by a multiple of 323.
   */
  lng: number;
  /**
   * The number and the street, without the city. The coordinates don't depend on it, so a
   * different street leaves `lat` and `lng` as they are.
   */
  street: string;
  /**
   * The city's `zip` followed by the last two digits of the id, with a zero in front if needed: id
   * 5301 adds "01", and 5345 adds "45". Ids that are 100 apart would add the same digits.
   */
  zip: string;
  /**
   * Ten digits without spaces or punctuation. Harbor Bank has 518 for Albany, then 55501, then
   * 5301 - 5300 as "01", which makes "5185550101". The last part has two digits up to id 5399.
   * From 5400 on it would have three, and the number would be too long.
   */
  phone: string;
  /**
   * A complete address with its scheme. The ending `.example` is reserved for examples, so it
   * can't lead to the website of a real company.
   */
  website: string;
  /**
   * Uses the same host as `website`, because both are made from one value in `entry`.
   */
  email: string;
  /** Markup. */
  description: string;
  /** Keys of `specialityNames`. Banks have more of them: see `specialityKeys`. */
  specialities: string[];
  /** Keys of `typeNames`. */
  types: string[];
  /** For banks, only what we don't compare: see `productsOf`. */
  products: string[];
  /** The names of cities with further branches. */
  branches: string[];
  /**
   * The finished text with its year, as in "Fairest Claims 2026". Nothing here takes it apart, so
   * a new year has to be written into the entry.
   */
  award?: string;
  /** The institution offers nothing online. */
  offline?: true;
  /** The institution no longer exists. */
  closed?: true;
  /** Who can join a credit union: people of one state, of some groups, or both. */
  membership?: { state?: string; groups?: MemberGroup[] };
  /** The stars of each review, the newest first. */
  stars: number[];
}

/** What people can search for, by directory and key. The key is also used in addresses. */
export const specialityNames: Record<DirectoryName, Record<string, string>> = {
  banks: {
    'personal-banking': 'Personal Banking',
    'business-banking': 'Business Banking',
    'student-accounts': 'Student Accounts',
    'home-loans': 'Home Loans',
    'car-loans': 'Car Loans',
    'wealth-management': 'Wealth Management',
  },
  attorneys: {
    bankruptcy: 'Bankruptcy',
    'consumer-protection': 'Consumer Protection',
    'estate-planning': 'Estate Planning',
    'family-law': 'Family Law',
    'real-estate-law': 'Real Estate Law',
    'tax-law': 'Tax Law',
  },
  'financial-advisors': {
    'retirement-planning': 'Retirement Planning',
    'college-savings': 'College Savings',
    'debt-management': 'Debt Management',
    'estate-planning': 'Estate Planning',
    'investment-advice': 'Investment Advice',
    'small-business': 'Small Business',
    'tax-planning': 'Tax Planning',
    'life-events': 'Life Events',
    'social-security': 'Social Security',
  },
  insurances: {
    'car-insurance': 'Car Insurance',
    'home-insurance': 'Home Insurance',
    'life-insurance': 'Life Insurance',
    'health-insurance': 'Health Insurance',
    'renters-insurance': 'Renters Insurance',
    'business-insurance': 'Business Insurance',
    'pet-insurance': 'Pet Insurance',
    'travel-insurance': 'Travel Insurance',
    'boat-insurance': 'Boat Insurance',
  },
  mortgages: {
    'first-home': 'First Home',
    refinancing: 'Refinancing',
    'fha-loans': 'FHA Loans',
    'va-loans': 'VA Loans',
    'jumbo-loans': 'Jumbo Loans',
    'home-equity': 'Home Equity',
  },
  'real-estate': {
    buyers: 'Buyer’s Agent',
    sellers: 'Seller’s Agent',
    rentals: 'Rentals',
    condos: 'Condos',
    relocation: 'Relocation',
    'first-time-buyers': 'First-Time Buyers',
  },
};

/** The types of institutions, for directories that distinguish them. */
export const typeNames: Partial<Record<DirectoryName, Record<string, string>>> = {
  banks: {
    community: 'Community Banks',
    national: 'National Banks',
    'credit-union': 'Credit Unions',
    savings: 'Savings Banks',
    'online-only': 'Online Banks',
    trust: 'Trust Companies',
    private: 'Private Banks',
    business: 'Business Banks',
  },
  'financial-advisors': {
    planner: 'Financial Planners',
    investment: 'Investment Advisors',
    counselor: 'Credit Counselors',
    accountant: 'Accountants',
  },
};

/**
 * What follows from the first argument of `entry`, so that an entry can't combine, say, the
 * directory of attorneys with the profile of a bank. Banks and credit unions share a directory and
 * a profile, and differ in `kind` and `pdt_type`. The same goes for companies and agents in
 * `insurances`, except that these have different profiles as well. A new row for professionals
 * needs a kind that `isPerson` knows.
 */
const kinds: Record<string, Pick<Institution, 'directory' | 'profile' | 'kind' | 'pdt_type'>> = {
  bank: { directory: 'banks', profile: 'bank', kind: 'bk', pdt_type: 'Bank' },
  union: { directory: 'banks', profile: 'bank', kind: 'cu', pdt_type: 'Credit Union' },
  attorney: { directory: 'attorneys', profile: 'attorney', kind: 'pr' },
  advisor: { directory: 'financial-advisors', profile: 'financialadvisor', kind: 'pr' },
  insurer: { directory: 'insurances', profile: 'financial', kind: 'ic', pdt_type: 'Insurance Company' },
  agent: { directory: 'insurances', profile: 'insurance', kind: 'ib' },
  lender: { directory: 'mortgages', profile: 'financial', kind: 'mc', pdt_type: 'Mortgage Company' },
  broker: { directory: 'mortgages', profile: 'mortgagebroker', kind: 'pr' },
  realtor: { directory: 'real-estate', profile: 'realestateagent', kind: 'pr' },
};

/**
 * By the name of the city, spelled as in `cities`. `entry` doesn't check this table: for a city
 * that is missing here, the phone number would begin with the word "undefined" and no error would
 * be thrown. Whoever adds an institution in a new city has to add its code too. Albany, Troy and
 * Schenectady share 518, and their numbers differ just by the digits from the id.
 */
const areaCodes: Record<string, string> = {
  Albany: '518',
  Troy: '518',
  Schenectady: '518',
  'New York': '212',
  Boston: '617',
  Wilmington: '302',
  Chicago: '312',
  Houston: '713',
  'San Francisco': '415',
};

/** Whether this is a professional rather than a company. */
export const isPerson = ({ kind }: Institution): boolean => kind === 'pr' || kind === 'ib';

/** Any place within the city, which is always the same for an institution. */
export const placeIn = (city: City, id: number): Pick<City, 'lat' | 'lng'> => ({
  lat: city.lat + (((id * 37) % 17) - 8) / 500,
  lng: city.lng + (((id * 53) % 19) - 9) / 500,
});

/**
 * The id that the next call of `entry` gets. New institutions belong at the end of the list,
 * whatever their directory, as with the four insurers that follow the realtors. One inserted
 * before Foxglove Direct would take its 5342 and move it and the three after it up by one.
 * Deleting an entry moves the later ones down, so an institution that is gone stays in its place
 * with `closed`, like Owen Takahashi with 5341.
 */
let next = 5301;

/** `stars` has one digit for each review. */
function entry(
  kind: keyof typeof kinds,
  name: string,
  place: string,
  street: string,
  specialities: string,
  stars: string,
  description: string,
  more: Partial<Institution> = {},
): Institution {
  // `next++` gives the number before it is raised, so the first call gets 5301. Each call uses up
  // one number, and a call outside the list that ran before it would shift all the ids in it.
  const id = next++;
  // The comparison is exact, including capitals and spaces, and the first match counts. These
  // `cities` are the places from `cities.ts`. The export of the same name in `insurance.ts` is a
  // table of price factors.
  const city = cities.find((candidate) => candidate.name === place);
  // `kinds` is typed as a record with any string as its key, so the compiler accepts a misspelled
  // kind. It shows up here, as `undefined`.
  const of = kinds[kind];
  // Because the list is built during loading, a wrong city or kind stops the whole module from
  // loading, and the message names the entry to look at. Specialities, types and the names of
  // branches aren't checked, so a misspelled one gets through.
  if (!city || !of) throw new Error(`${name} has no place in the directories`);
  // Keeps nothing but the letters a to z: "Wrenfield Auto & Home" becomes "wrenfieldautohome".
  // `slugOf` works differently, with hyphens between the words, digits kept and the id at the end:
  // "wrenfield-auto-home-5326i". As there is no id in this one, two institutions with the same
  // name would share a website and an email address.
  const site = name.toLowerCase().replace(/[^a-z]+/g, '');
  // The order matters: `more` comes last, so that its `types`, `products` and `branches` replace
  // the empty lists, as a whole and without merging. A name or an id in `more` would come too late
  // for the values that are derived from them above. The specialities have to be separated by
  // exactly one space, since a second one would add an empty key. The digits of `stars` become
  // numbers in the order they are written: "453" gives 4, 5 and 3, with 4 as the newest review.
  return {
    id,
    ...of,
    name,
    city,
    ...placeIn(city, id),
    street,
    zip: `${city.zip}${String(id % 100).padStart(2, '0')}`,
    // These numbers don't belong to anybody.
    phone: `${areaCodes[city.name]}55501${String(id - 5300).padStart(2, '0')}`,
    website: `https://www.${site}.example`,
    email: `hello@${site}.example`,
    description: `<p>${description}</p>`,
    specialities: specialities.split(' '),
    types: [],
    products: [],
    branches: [],
    stars: [...stars].map(Number),
    ...more,
  };
}

/** The ids must not change, because profiles, reviews and questions refer to them. */
export const institutions: Institution[] = [
  entry(
    'bank',
    'Harbor Bank',
    'Albany',
    '1 Quay Street',
    'personal-banking business-banking',
    '5544535454',
    'Harbor Bank has kept the savings of the Hudson Valley since 1911. Everyday checking costs nothing, and every branch has somebody who can talk about a home loan the same day.',
    {
      types: ['community'],
      branches: ['Troy', 'Schenectady', 'New York'],
      award: 'Best Everyday Checking 2026',
    },
  ),
  entry(
    'union',
    'Lakeside Credit Union',
    'Albany',
    '77 Lake Avenue',
    'personal-banking',
    '55545455',
    'Lakeside belongs to the people who bank with it. Whoever lives, works or studies in the Capital Region can join. Everyday checking costs nothing, and somebody goes through your budget with you before you borrow for a car.',
    {
      types: ['credit-union'],
      membership: { state: 'NY' },
      branches: ['Troy'],
    },
  ),
  entry(
    'bank',
    'Summit Bank',
    'New York',
    '310 Lexington Avenue',
    'personal-banking wealth-management business-banking',
    '4434534',
    'Summit Bank is for people who want one place for checking, a brokerage account and a person to call. Its advisors are paid by the hour, not by what they sell.',
    { types: ['national', 'private'], branches: ['Albany', 'Boston'] },
  ),
  entry(
    'bank',
    'Juniper Bank',
    'Wilmington',
    '1200 Orange Street',
    'personal-banking',
    '545543',
    'Juniper Bank has no branches, and its checking and savings accounts cost nothing. They open on the phone in a few minutes, and money that is sent by noon arrives the same day.',
    { types: ['online-only'] },
  ),
  entry(
    'union',
    'Clearwater Credit Union',
    'Troy',
    '25 River Street',
    'personal-banking',
    '554455',
    'Clearwater began with 40 teachers and a shoebox. Today everybody who teaches in New York can join, and so can their families.',
    {
      types: ['credit-union'],
      membership: { state: 'NY', groups: ['teacher'] },
      branches: ['Albany'],
      award: 'Most Helpful Credit Union 2025',
    },
  ),
  entry(
    'bank',
    'Fieldstone Bank',
    'Schenectady',
    '8 State Street',
    'business-banking',
    '43445',
    'Fieldstone lends to the shops, farms and workshops around it, and knows most of them by name. Decisions are made in the building where the question is asked.',
    { types: ['community', 'business'], offline: true, products: ['Business Checking'] },
  ),
  entry(
    'bank',
    'Fenwick Bank',
    'Boston',
    '44 Federal Court',
    'personal-banking wealth-management',
    '3445',
    'Fenwick Bank looks after savings that are meant to last, and has done so for four generations.',
    { types: ['savings', 'private'], branches: ['New York'] },
  ),
  entry(
    'union',
    'Prairie Light Credit Union',
    'Chicago',
    '602 West Monroe Street',
    'personal-banking',
    '5545',
    'Everybody who lives in Cook County can join Prairie Light. First accounts for students come with a small credit line and a class on how to use it.',
    { types: ['credit-union'], membership: { state: 'IL' } },
  ),
  entry(
    'bank',
    'Bayline Savings',
    'San Francisco',
    '90 Spear Street',
    'personal-banking',
    '44354',
    'Bayline Savings pays the same rate to new customers and old ones, and says in one sentence from which balance it pays more.',
    { types: ['savings'] },
  ),
  entry(
    'bank',
    'Copperfield Trust',
    'Houston',
    '1500 Bagby Street',
    'business-banking wealth-management',
    '453',
    'Copperfield Trust serves families and their companies, and keeps the two apart where that helps.',
    { types: ['trust', 'business'], products: ['Business Checking', 'Trusts'] },
  ),
  entry(
    'union',
    'Sentry Post Credit Union',
    'Troy',
    '310 Armory Way',
    'personal-banking',
    '55',
    'For everybody who serves or has served, and for their families. Small loans are decided within the hour, wherever in the world the request comes from.',
    {
      types: ['credit-union'],
      membership: { groups: ['military'] },
      offline: true,
    },
  ),
  entry(
    'bank',
    'Larkspur Online Bank',
    'New York',
    '18 Hudson Square',
    'personal-banking',
    '5443',
    'Larkspur puts a part of every payment aside, as much as you say. It is a bank for people who never got around to saving.',
    { types: ['online-only'] },
  ),
  entry(
    'bank',
    'Old Mill Savings Bank',
    'Albany',
    '212 Mill Road',
    'personal-banking',
    '4',
    'Old Mill has two counters, three desks and a home loan for each of the streets around it.',
    { types: ['savings'], offline: true },
  ),

  entry(
    'attorney',
    'Miriam Castellan',
    'Albany',
    '40 Eagle Street',
    'bankruptcy consumer-protection',
    '555455',
    'Miriam Castellan has stood beside more than 600 families in bankruptcy court. The first hour costs nothing, and often ends with a plan that needs no court at all.',
    { title: 'Bankruptcy Attorney, Castellan Law' },
  ),
  entry(
    'attorney',
    'Theo Brandvold',
    'New York',
    '233 Broadway Court',
    'consumer-protection tax-law',
    '5445',
    'Theo Brandvold takes on debt collectors who call the wrong person, and credit reports that won’t be corrected.',
    { title: 'Consumer Attorney' },
  ),
  entry(
    'attorney',
    'Adaeze Whitlock',
    'Albany',
    '9 Elk Street',
    'estate-planning family-law',
    '5554',
    'Wills, trusts and the talks that come before them. Adaeze Whitlock writes documents that the people named in them can read.',
    { title: 'Estate Planning Attorney, Whitlock & Rowe' },
  ),
  entry(
    'attorney',
    'Julian Ferro',
    'Troy',
    '71 Congress Street',
    'real-estate-law estate-planning',
    '454',
    'Julian Ferro reads contracts for homes before they are signed, at a fixed price and within two days.',
    { title: 'Real Estate Attorney' },
  ),
  entry(
    'attorney',
    'Sunniva Lake',
    'Chicago',
    '120 South Canal Street',
    'tax-law bankruptcy',
    '4454',
    'Letters from the IRS are Sunniva Lake’s daily bread. Most of them end with an installment plan, some with a refund.',
    { title: 'Tax Attorney' },
  ),

  entry(
    'advisor',
    'Nora Silverwood',
    'Albany',
    '88 State Street',
    'retirement-planning social-security tax-planning',
    '5555455',
    'Nora Silverwood works with people in the ten years before they retire. She is paid by the hour, and earns nothing from what you buy.',
    {
      types: ['planner'],
      title: 'Fee-Only Financial Planner',
      credentials: 'CFP, EA',
      award: 'Planner of the Year, Capital Region 2025',
    },
  ),
  entry(
    'advisor',
    'Marcus Oyelaran',
    'New York',
    '55 Water Lane',
    'investment-advice tax-planning estate-planning',
    '45545',
    'Marcus Oyelaran builds portfolios out of few parts, and explains each in a sentence.',
    { types: ['investment'], title: 'Investment Advisor, Oyelaran Wealth', credentials: 'CFA' },
  ),
  entry(
    'advisor',
    'Priya Lindgren',
    'Boston',
    '14 Beacon Row',
    'college-savings life-events',
    '5454',
    'New baby, new home, new job: Priya Lindgren sorts out what has to happen now, and what can wait until everybody has slept.',
    { types: ['planner'], title: 'Family Financial Planner', credentials: 'CFP' },
  ),
  entry(
    'advisor',
    'Dario Pennington',
    'Troy',
    '200 Broadway Mews',
    'debt-management life-events',
    '5545',
    'Dario Pennington has paid off his own 41,000 dollars, and knows what a budget feels like in the third month.',
    { types: ['counselor'], title: 'Debt Counselor', credentials: 'AFC' },
  ),
  entry(
    'advisor',
    'Helena Voss',
    'Chicago',
    '330 North Wells Court',
    'small-business retirement-planning',
    '445',
    'Owners of small companies often are their own pension fund. Helena Voss makes that a plan.',
    { types: ['accountant', 'planner'], title: 'Advisor to Business Owners', credentials: 'CPA, PFS' },
  ),
  entry(
    'advisor',
    'Tobias Achterberg',
    'San Francisco',
    '780 Mission Yard',
    'investment-advice tax-planning',
    '354',
    'Shares from an employer, and what to do with them before and after taxes.',
    { types: ['planner', 'investment'], title: 'Equity Compensation Planner', credentials: 'CFP' },
  ),

  entry(
    'insurer',
    'Evergreen Mutual',
    'Albany',
    '500 Washington Court',
    'car-insurance home-insurance renters-insurance',
    '54454554',
    'Evergreen Mutual belongs to its policyholders, and pays them back what is left at the end of the year. Claims are answered by people in Albany.',
    { branches: ['Troy', 'New York'], award: 'Fairest Claims 2026' },
  ),
  entry(
    'insurer',
    'Wrenfield Auto & Home',
    'Chicago',
    '71 Wacker Place',
    'car-insurance home-insurance',
    '443453',
    'Wrenfield counts the miles you drive. Leave the car at home, and you pay less the month after.',
    { branches: ['Boston', 'Albany'] },
  ),
  entry(
    'insurer',
    'Lanternlight Life',
    'Boston',
    '3 Copley Row',
    'life-insurance health-insurance',
    '4545',
    'Term life insurance in plain words: how much, how long, and who gets it.',
  ),
  entry(
    'insurer',
    'Patchwork Pets',
    'San Francisco',
    '19 Valencia Mews',
    'pet-insurance',
    '5453',
    'Cats, dogs and the odd parrot. Patchwork pays the vet directly.',
  ),
  entry(
    'insurer',
    'Saltmarsh Marine & Travel',
    'Wilmington',
    '8 Dock Street',
    'boat-insurance travel-insurance business-insurance',
    '434',
    'For everything that leaves the harbor, and everybody on board.',
  ),
  entry(
    'agent',
    'Rosalind Baker',
    'Albany',
    '130 Lark Row',
    'car-insurance home-insurance life-insurance',
    '55455',
    'Rosalind Baker compares eleven companies, and tells you when the one you have is the best of them.',
    { title: 'Independent Insurance Agent' },
  ),
  entry(
    'agent',
    'Emeka Strand',
    'Schenectady',
    '62 Jay Court',
    'car-insurance renters-insurance',
    '5454',
    'First car, first apartment, first policy. Emeka Strand answers texts until nine at night.',
    { title: 'Insurance Agent, Strand Agency' },
  ),
  entry(
    'agent',
    'Lucinda Harrow',
    'New York',
    '401 Park Mews',
    'business-insurance health-insurance',
    '445',
    'Health plans for companies with two to fifty people.',
    { title: 'Business Insurance Agent' },
  ),

  entry(
    'lender',
    'Beacon Home Lending',
    'Albany',
    '60 Pearl Court',
    'first-home refinancing fha-loans',
    '5445454',
    'Beacon Home Lending stays with a loan until it is paid. The person who answered your first question is still there for the last payment.',
    {
      branches: ['Troy', 'Boston'],
      products: ['Fixed-Rate Mortgages', 'Refinancing'],
      award: 'Best for First Homes 2026',
    },
  ),
  entry(
    'lender',
    'Threshold Mortgage',
    'Chicago',
    '225 Adams Row',
    'va-loans fha-loans first-home',
    '54545',
    'Threshold works with veterans and their families, and closes most loans within a month.',
    { products: ['VA Loans', 'FHA Loans'] },
  ),
  entry(
    'lender',
    'Slate & Gable Home Loans',
    'New York',
    '17 Bond Court',
    'jumbo-loans refinancing home-equity',
    '4344',
    'Larger loans for older houses, and lines of credit for their roofs.',
    { products: ['Jumbo Loans', 'Home Equity Lines'] },
  ),
  entry(
    'broker',
    'Conrad Milosz',
    'Albany',
    '12 Dove Lane',
    'first-home refinancing',
    '5545',
    'Conrad Milosz asks twenty lenders, and shows you all twenty answers.',
    { title: 'Mortgage Broker' },
  ),
  entry(
    'broker',
    'Yara Benedetti',
    'Houston',
    '3200 Kirby Court',
    'jumbo-loans va-loans',
    '454',
    'Loans for people whose income comes from more than one place.',
    { title: 'Senior Mortgage Broker, Benedetti Loans' },
  ),

  entry(
    'realtor',
    'Isla Drummond',
    'Albany',
    '301 Delaware Row',
    'buyers first-time-buyers',
    '555545',
    'Isla Drummond brings a flashlight to every viewing. Her buyers have walked away from a wet basement more than once, and thanked her for it.',
    { title: 'Buyer’s Agent, Drummond Homes' },
  ),
  entry(
    'realtor',
    'Felix Aurelio',
    'Troy',
    '18 Second Court',
    'sellers condos',
    '5445',
    'Felix Aurelio photographs, paints and prices, in that order.',
    { title: 'Listing Agent' },
  ),
  entry(
    'realtor',
    'Greta Sandoval',
    'New York',
    '95 Bleecker Mews',
    'condos rentals relocation',
    '4454',
    'Moving to New York from far away? Greta Sandoval walks through apartments with her phone, and says what the picture doesn’t show.',
    { title: 'Relocation Specialist' },
  ),
  entry(
    'realtor',
    'Owen Takahashi',
    'Houston',
    '640 Heights Row',
    'buyers sellers',
    '545',
    'Houston has no two streets alike. Owen Takahashi has sold homes on most of them.',
    { title: 'Real Estate Agent', closed: true },
  ),

  entry(
    'insurer',
    'Foxglove Direct',
    'New York',
    '212 Canal Row',
    'car-insurance renters-insurance',
    '4354',
    'Foxglove sells its policies on the phone in your pocket only, and passes on what an office would cost.',
  ),
  entry(
    'insurer',
    'Mossridge Mutual',
    'Houston',
    '48 Bayou Court',
    'car-insurance home-insurance',
    '554535',
    'One accident isn’t a pattern: Mossridge looks at the last ten years, not the last one.',
  ),
  entry(
    'insurer',
    'Pennant & Vale',
    'Boston',
    '6 Harbor Place',
    'car-insurance home-insurance renters-insurance',
    '4455',
    'Pennant & Vale insures the home, the car in front of it and the bicycle in the hall with one bill.',
  ),
  entry(
    'insurer',
    'Copperline Auto',
    'Chicago',
    '900 Fulton Mews',
    'car-insurance',
    '3443',
    'For drivers others turn away. Copperline files the papers that a state asks for the same day.',
  ),
];

/** The part of the profile's address after "/profile/". */
export const slugOf = ({ id, name }: Institution): string =>
  `${name
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')}-${id}i`;
