/*
 * Serves the directories of banks, advisors, insurers, attorneys and agents: the page around a
 * list, the list itself, nearby branches, place suggestions and breadcrumbs. `directoryPage` reads
 * a path by means of `pages`, and `searchInstitutions` filters, sorts and cuts the seeded
 * institutions into pages of results. Both turn place texts into cities with `cityOf`, and
 * `nearest` decides whether an institution is close enough to one. The page's links to nearby
 * places run the same search, so a link appears only where that search finds something.
 */
import type {
  DirectoryList,
  DirectoryName,
  DirectoryPage,
  DirectoryQuery,
  Eligibility,
  FilterEntry,
  LabeledLink,
  NearbyBranch,
} from '../../contract/institutions.ts';
import { comparable } from '../../contract/names.ts';
import { addressOf, findInstitution, ratingsOf, recordOf, specialityKeys } from './institutions.ts';
import { mayJoin } from './membership.ts';
import { insurerById } from '../offers/insurance.ts';
import { cities, type City, placeName, stateNames } from '../seed/cities.ts';
import { directoryExperts } from '../seed/directory-experts.ts';
import { type Institution, institutions, placeIn, specialityNames, typeNames } from '../seed/institutions.ts';

const perPage = 10;
/** How far from a place a branch may be, in miles. */
const reach = 40;

/** The first part of each directory's address, and what it lists. */
export const pages: Record<string, { directory: DirectoryName; name: string; kind?: string }> = {
  banks: { directory: 'banks', name: 'Banks and Credit Unions' },
  'financial-advisors': { directory: 'financial-advisors', name: 'Financial Advisors' },
  'insurance-companies': { directory: 'insurances', name: 'Insurance Companies', kind: 'ic' },
  'insurance-agents': { directory: 'insurances', name: 'Insurance Agents', kind: 'ib' },
  'car-insurance-near-me': { directory: 'insurances', name: 'Car Insurance Providers' },
  attorneys: { directory: 'attorneys', name: 'Attorneys' },
  'mortgage-companies': { directory: 'mortgages', name: 'Mortgage Companies' },
  'real-estate-agents': { directory: 'real-estate', name: 'Real Estate Agents' },
};

/**
 * Commas and spaces separate alike, and repeated ones leave no empty part: "Boston, MA" becomes
 * "boston-ma".
 */
const slug = (text: string): string =>
  text
    .toLowerCase()
    .split(/[,\s]+/)
    .filter(Boolean)
    .join('-');
/** Turns "boise-id" into "Boise, ID". */
const titled = (part: string): string =>
  part
    .replaceAll('-', ' ')
    .replace(/\b[a-z]/g, (letter) => letter.toUpperCase())
    .replace(/ ([A-Z][a-z])$/, (_, state: string) => `, ${state.toUpperCase()}`);
/**
 * A missing text gives an empty list, and a part "n" is dropped. The filters take an empty list as
 * no restriction.
 */
const listOf = (text = ''): string[] => text.split(',').filter((part) => part && part !== 'n');
/** Finds a city by a postal code, or by its name. The state only matters for names that several cities have. */
export function cityOf(text: string): City | undefined {
  const typed = slug(text);
  // A long code such as 12345-6789 is matched by its first five digits. An unknown code ends the
  // search here and isn't tried as a name.
  if (/^\d{5}(-\d{4})?$/.test(typed)) return cities.find(({ zip }) => typed.startsWith(zip));
  // The state may be typed short or in full.
  const withState = ({ name, state }: City): string[] => [state, stateNames[state]].map((of) => slug(`${name} ${of}`));
  // A match with the state comes first. A bare name falls back to the first city of that name, but
  // a name with the wrong state matches nothing.
  return cities.find((city) => withState(city).includes(typed)) ?? cities.find(({ name }) => slug(name) === typed);
}

// The page

export function directoryPage(path: string): DirectoryPage | null {
  const [base = '', ...parts] = path.split('/').filter(Boolean);
  const page = pages[base];
  if (!page) return null;

  const { directory } = page;
  const names = specialityNames[directory];
  // "online-banks" is accepted for banks even if the list of names lacks it; otherwise it would be
  // taken for a place.
  const is_speciality = (part: string): boolean => part in names || (directory === 'banks' && part === 'online-banks');
  // The parts after the first may come in any order: the first two known specialities count, and
  // the first other part is the place.
  const [sp, ssp] = parts.filter(is_speciality);
  const place = parts.find((part) => !is_speciality(part));
  const choices = choicesOf(names, [sp, ssp]);
  const is_insurance = directory === 'insurances';
  // For insurance the two filter lists change roles: companies or agents fill `specialities`, and
  // the kinds of insurance fill `providers`.
  return {
    directory,
    base,
    pageName: page.name,
    location: place && placeCalled(place),
    sp,
    ssp,
    specialities: is_insurance ? insurers(page.kind) : directory === 'banks' ? [...choices, ...unions()] : choices,
    providers: is_insurance ? choices : choicesOf(typeNames[directory] ?? {}),
    sptagfilters: [],
    crosslinkTitle: page.name,
    crosslinks: { links: near(base, { directory, sp: page.kind }), others: { links: elsewhere(base) } },
    experts: directoryExperts[directory],
    ...(base === 'car-insurance-near-me' && { author }),
  };
}

/**
 * A place that isn't in the list of cities still gets a readable title, made from its part of the
 * path.
 */
function placeCalled(part: string): string {
  const city = cityOf(part);
  return city ? placeName(city) : titled(part);
}

const author = {
  name: 'Delia Marchetti',
  url: '/profile/5401i',
  bio: '<p><b>Delia Marchetti</b> has written about cars, and what they cost after they are paid, for twelve years.</p>',
  updated: 'Updated Dec 14, 2026',
};

const choicesOf = (names: Record<string, string>, chosen: (string | undefined)[] = []): FilterEntry[] =>
  Object.entries(names).map(([key, text]) => {
    // An entry that wasn't chosen has no such fields at all, rather than false ones.
    const checked = chosen.includes(key);
    return { text, param: key, path: key, ...(checked && { checked, default: true, bysp: true }) };
  });

/**
 * The kind comes from the page, so the page for car insurance, which has none, checks neither
 * entry.
 */
const insurers = (kind?: string): FilterEntry[] =>
  [
    { text: 'Insurance Agents', param: 'ib' },
    { text: 'Insurance Companies', param: 'ic' },
  ].map((entry) => (entry.param === kind ? { ...entry, checked: true, default: true } : entry));

/** The second choice replaces the first while only credit unions that the member can join are shown. */
const unions = (): FilterEntry[] => [
  { text: 'Credit Unions', param: 'cu' },
  { text: 'Credit Unions I Can Join', param: 'ecu', hidden: true },
];

/**
 * Searches once for every city before the first five with results are kept, so its cost grows with
 * the number of cities and institutions.
 */
const near = (base: string, query: DirectoryQuery): LabeledLink[] =>
  cities
    .map(placeName)
    .filter((loc) => searchInstitutions({ ...query, loc }).total)
    .slice(0, 5)
    .map((label) => ({ href: `/${base}/${slug(label)}`, label }));
const elsewhere = (base: string): LabeledLink[] =>
  Object.entries(pages)
    .filter(([other]) => other !== base)
    .map(([other, { name }]) => ({ href: `/${other}`, label: name }));

// The list

export function searchInstitutions(query: DirectoryQuery, eligible?: Eligibility): DirectoryList {
  const { directory, loc, srt, name = '' } = query;
  // A place that was typed but not found leaves this undefined. The filter then lets nothing
  // through, and the result is marked with `unknown_place`.
  const city = loc ? cityOf(loc) : undefined;
  const words = comparable(name.trim());
  const results = institutions.filter(
    (institution) =>
      institution.directory === directory &&
      !institution.closed &&
      fitsSpeciality(institution, query, eligible) &&
      fitsType(institution, query) &&
      (query.onl !== 'y' || !institution.offline) &&
      (query.hr !== 3 || institution.specialities.includes('car-insurance')) &&
      comparable(institution.name).includes(words) &&
      (!loc || (city !== undefined && nearest(institution, city) !== null)),
  );
  if (srt === 'User Rating') {
    // The ratings are looked up once for each institution instead of in every comparison. Equal
    // ratings are ordered by the number of reviews.
    const rated = results.map((institution) => ({ institution, ...ratingsOf(institution.id) }));
    rated.sort((a, b) => b.rating - a.rating || b.reviews - a.reviews);
    // Refills the array in place. `filter` made it anew, so the shared list of institutions keeps
    // its order.
    results.splice(0, results.length, ...rated.map(({ institution }) => institution));
  }

  // An empty result still has one page, which keeps the range for the page number valid.
  const pageCount = Math.max(1, Math.ceil(results.length / perPage));
  // Anything that isn't a usable number becomes page 1, fractions are cut off, and numbers out of
  // range move to the nearest end: of 3 pages, 99 gives 3 and 2.9 gives 2.
  const page = Math.min(Math.max(1, Math.trunc(query.page ?? 1) || 1), pageCount);
  const inst = nounOf(query);
  const count = `${results.length} ${results.length === 1 ? inst.one : inst.many}`;
  // Later spreads win: a branch near the place replaces the position of the record, and for
  // insurance the specialities move to `policies`.
  return {
    people: results.slice((page - 1) * perPage, page * perPage).map((institution) => ({
      ...recordOf(institution),
      ...(city && placeNear(institution, city)),
      ...(directory === 'insurances' && {
        policies: recordOf(institution).specialities,
        specialities: [],
        ...(insurerById(String(institution.id)) && { quotes: true }),
      }),
    })),
    intro: loc ? { type: 'loc', count, loc, inst: inst.many } : { type: 'all', count, inst: inst.many },
    total: results.length,
    page,
    pages: pageCount,
    ...(loc && !city && { unknown_place: true }),
  };
}

function nounOf({ directory, sp }: DirectoryQuery): { one: string; many: string } {
  if (directory === 'banks') return { one: 'bank or credit union', many: 'banks and credit unions' };
  // Nouns with a regular plural are collected here and get their "s" at the end; the others return
  // early with both forms.
  const plain = { one: '', many: '' };
  if (directory === 'attorneys') plain.one = 'attorney';
  if (directory === 'financial-advisors') plain.one = 'financial advisor';
  if (directory === 'real-estate') plain.one = 'real estate agent';
  if (directory === 'mortgages') return { one: 'mortgage company', many: 'mortgage companies' };
  if (directory === 'insurances') {
    if (sp === 'ic') return { one: 'insurance company', many: 'insurance companies' };
    plain.one = sp === 'ib' ? 'insurance agent' : 'insurance provider';
  }
  return { one: plain.one, many: `${plain.one}s` };
}

/** If several specialities are chosen, one of them is enough. */
function fitsSpeciality(institution: Institution, { sp }: DirectoryQuery, eligible?: Eligibility): boolean {
  const keys = listOf(sp);
  return (
    !keys.length ||
    keys.some((key) => {
      // "cu" and "ecu" are tested before the general rule, as "ecu" also depends on whether the
      // member may join.
      if (key === 'cu') return institution.kind === 'cu';
      if (key === 'ecu') return institution.kind === 'cu' && mayJoin(institution, eligible);
      return institution.kind === key || specialityKeys(institution).includes(key);
    })
  );
}

function fitsType(institution: Institution, { it }: DirectoryQuery): boolean {
  const keys = listOf(it);
  // On insurance pages the provider filter offers kinds of insurance, so it has to be compared
  // with the specialities.
  const types = institution.directory === 'insurances' ? institution.specialities : institution.types;
  return !keys.length || keys.some((key) => types.includes(key));
}

// Places

interface Branch {
  /** null for the institution's own address. */
  city: City | null;
  /**
   * The distance in a straight line over the globe, not by road.
   */
  miles: number;
}

/** The nearest of the institution's own address and its branches; null if all are too far away. */
function nearest(institution: Institution, to: City): Branch | null {
  // Branches are stored as names of cities. A name that isn't in the list of cities is skipped.
  const branches = institution.branches.flatMap((name) => cities.find((city) => city.name === name) ?? []);
  // Sorting keeps the order of equal distances, so the institution's own address wins a tie with a
  // branch.
  const [first] = [
    { city: null, miles: milesBetween(institution, to) },
    ...branches.map((city) => ({ city, miles: milesBetween(city, to) })),
  ].sort((a, b) => a.miles - b.miles);
  // A distance of exactly `reach` still counts.
  return first && first.miles <= reach ? first : null;
}

/** Where the nearest branch is, for the map; undefined if that is the institution's own address. */
function placeNear(institution: Institution, to: City): Point | undefined {
  // No branch within reach and the institution's own address both end up as undefined, so the
  // caller keeps the position it has.
  const branch = nearest(institution, to)?.city;
  return branch ? placeIn(branch, institution.id) : undefined;
}

/**
 * Only the coordinates are needed, which lets `milesBetween` take institutions as well as cities.
 */
type Point = Pick<City, 'lat' | 'lng'>;

function milesBetween(a: Point, b: Point): number {
  const rad = (degrees: number): number => (degrees * Math.PI) / 180;
  const half = (x: number): number => Math.sin(x / 2) ** 2;
  // The haversine formula, which needs radians, while the coordinates are in degrees.
  const arc = half(rad(b.lat - a.lat)) + Math.cos(rad(a.lat)) * Math.cos(rad(b.lat)) * half(rad(b.lng - a.lng));
  return 2 * 3959 * Math.asin(Math.sqrt(arc));
}

export function nearbyBranches(ids: string, loc: string): NearbyBranch[] {
  const to = cityOf(loc);
  if (!to) return [];
  return ids.split(',').flatMap((id) => {
    const institution = findInstitution(Number(id));
    const branch = institution && nearest(institution, to);
    // Unknown ids and institutions that are too far away are left out, so the answer can be
    // shorter than the list of ids.
    if (!branch) return [];
    // Stays empty for the institution's own address, and the link for directions then uses that
    // address instead.
    const nearby = branch.city ? placeName(branch.city) : '';
    // Below a tenth of a mile the rounded number could read "0.0 miles", so words replace it.
    return {
      id: institution.id,
      nearby,
      distance: branch.miles < 0.1 ? 'in town' : `${branch.miles.toFixed(1)} miles`,
      distanceUrl: `https://maps.example/directions?to=${encodeURIComponent(nearby || addressOf(institution))}`,
    };
  });
}

export const placesLike = (term: string): string[] => {
  const typed = term.trim().toLowerCase();
  // An empty term would match every city, so it gives no suggestions instead.
  return typed ? cities.map(placeName).filter((name) => name.toLowerCase().startsWith(typed)) : [];
};

/** The breadcrumbs of an institution: the directory of its kind, and the same directory for its city. */
export function trailOf({ directory, kind, city }: Institution): { name: string; href: string }[] {
  // A page without a kind accepts any institution of its directory. The order of `pages` therefore
  // matters: the pages for insurance companies and agents come before the one for car insurance,
  // which would otherwise match both.
  const [base, page] =
    Object.entries(pages).find(([, listing]) => listing.directory === directory && (listing.kind ?? kind) === kind) ??
    [];
  if (!base || !page) return [];
  return [
    { name: page.name, href: `/${base}` },
    { name: city.name, href: `/${base}/${slug(placeName(city))}` },
  ];
}
