import type {
  ArticleResult,
  InstitutionResult,
  OfferResult,
  Refinement,
  SiteSearch,
  SiteSearchRequest,
  Suggestion,
} from '../../contract/search.ts';
import type { LoanPageKind } from '../../contract/products.ts';
import type { Link } from '../../contract/profiles.ts';
import { categoriesOf } from '../offers/cards.ts';
import { pages as directoryPages } from './directories.ts';
import { addressOf } from './education.ts';
import { slugOf } from './institutions.ts';
import { publicName } from './posts.ts';
import { placeName } from '../seed/cities.ts';
import { bestOfPages } from '../seed/best-of.ts';
import { allCalculators } from '../seed/calculators.ts';
import { articles } from './articles.ts';
import { glossary, termNames } from '../seed/glossary.ts';
import { institutions } from '../seed/institutions.ts';
import { loans } from '../seed/loan-offers.ts';
import { products } from '../seed/products.ts';
import { cardSeeds } from '../seed/cards.ts';
import { state } from '../state.ts';
import { findSecurities } from '../accounts/stocks.ts';

interface Entry<T> {
  shown: T;
  /** The key of the refinement that the entry belongs to. */
  kind: string;
  /** The words of the entry's name, as `wordsOf` returns them, with a space before each. */
  name: string;
  /** Everything that the entry can be found by, in the same form. */
  text: string;
  /** A page of ours that is about this subject alone. */
  is_page?: true;
}

const singular = (word: string): string =>
  word
    .replace(/(?<=..)ies$/, 'y')
    .replace(/(?<=x|z|ch|sh|ss)es$/, '')
    .replace(/(?<=[^sui])s$/, '');

/** The words of a text in lower case, without plurals. */
const wordsOf = (text: string): string[] =>
  text
    .replace(/<[^>]*>/g, ' ')
    .replace(/['’]/g, '')
    .toLowerCase()
    .split(/[^\p{L}\p{N}]+/u)
    .filter(Boolean)
    .map(singular);

const spaced = (words: string[]): string => words.map((word) => ` ${word}`).join('');

const found = (name: string, ...parts: (string | undefined)[]): Pick<Entry<unknown>, 'name' | 'text'> => ({
  name: spaced(wordsOf(name)),
  text: spaced(wordsOf([name, ...parts].join(' '))),
});

/** What people also call these products and professionals. */
const otherNames: Partial<Record<string, string>> = {
  'Car Loans': 'auto',
  'CD Rates': 'certificates of deposit',
  'Home Equity Loans': 'HELOC',
  'Car Insurance': 'auto',
  'Home Insurance': 'homeowners',
  Attorneys: 'lawyers',
  'Real Estate Agents': 'realtors',
};

const groups: Record<string, string> = {
  banks: 'Banks and Credit Unions',
  insurances: 'Insurance',
  'financial-advisors': 'Financial Advisors',
  attorneys: 'Attorneys',
  mortgages: 'Mortgage Companies',
  'real-estate': 'Real Estate Agents',
  members: 'Members',
};

const directories = Object.entries(directoryPages).map(([base, { name, directory }]): Entry<InstitutionResult> => ({
  shown: { link: `/${base}`, name, info: 'Ratings, addresses and opening hours' },
  kind: directory,
  is_page: true,
  ...found(name, 'near me', otherNames[name]),
}));

const companies = institutions.map((institution): Entry<InstitutionResult> => {
  const group = groups[institution.directory] ?? '';
  const info = `${institution.title ?? group} · ${placeName(institution.city)}`;
  return {
    shown: { link: `/profile/${slugOf(institution)}`, name: institution.name, info },
    kind: institution.directory,
    ...found(institution.name, info, group, otherNames[group], institution.description),
  };
});

/** The members who have a public profile. */
const members = (): Entry<InstitutionResult>[] =>
  state.members
    .filter(({ publicInfo }) => publicInfo.active)
    .map((member) => {
      const { publicInfo: info, signon } = member;
      const link = `/profile/${signon.id}i`;
      const { company_name, company_type = '' } = info;
      const name = company_name ?? ([info.first_name, info.last_name].filter(Boolean).join(' ') || publicName(member));
      const words = found(name, signon.un, company_type, info.job, info.specialties);
      if (company_name) return { shown: { link, name, info: company_type }, kind: 'members', ...words };
      // Whoever hasn't told us a name yet has no user name either.
      const as_member = signon.un && { member: true as const, username: signon.un };
      return { shown: { link, name, info: info.job, ...as_member }, kind: 'members', ...words };
    });

/** The pages that compare products, by their addresses. */
const lists: Record<string, string> = {
  'credit-cards/': 'Credit Cards',
  'savings-accounts': 'Savings Accounts',
  'money-market-accounts': 'Money Market Accounts',
  'cd-rates': 'CD Rates',
  'checking-accounts': 'Checking Accounts',
  'prepaid-debit-cards': 'Prepaid Debit Cards',
  'mortgage-rates': 'Mortgage Rates',
  'personal-loans': 'Personal Loans',
  'car-loans': 'Car Loans',
  'home-equity-loans': 'Home Equity Loans',
  'cheap-car-insurance': 'Car Insurance',
  'ci/results?type=home': 'Home Insurance',
  'ci/results?type=renter': 'Renters Insurance',
};
const comparisons: Link[] = [
  ...Object.entries(lists).map(([address, name]) => ({ name, href: `/${address}` })),
  ...categoriesOf(),
  ...bestOfPages.map(({ name, title }) => ({ name: title, href: `/best-${name}` })),
];

const loanAddresses: Record<LoanPageKind, string> = {
  'mrtg-rates': 'mortgage-rates',
  heloc: 'home-equity-loans',
  'car-loans': 'car-loans',
  'personal-loans': 'personal-loans',
};

/** A loan has no page of its own, because its price depends on who asks. */
const loanEntries = loans.map(({ offer, page, use = 'p' }): Entry<OfferResult> => {
  const { inst_name, inst_slug, pdtType, description } = offer;
  const name = page === 'mrtg-rates' && use === 'r' ? `${offer.name} Refinance` : offer.name;
  return {
    shown: {
      link: `/${loanAddresses[page]}/${inst_slug}${use === 'p' ? '' : `?pt=${use}`}`,
      name,
      info: `${pdtType} · ${inst_name}`,
    },
    kind: pdtType,
    ...found(name, inst_name, pdtType, pdtType === 'Home Equity Line of Credit' ? 'HELOC' : '', ...description),
  };
});

const offers: Entry<OfferResult>[] = [
  ...comparisons.map(({ name, href }) => ({
    shown: { link: href, name, info: 'Compare all offers' },
    kind: 'Comparisons',
    is_page: true as const,
    ...found(name, 'rates', otherNames[name]),
  })),
  ...allCalculators().map(({ URI, TITLE, DESCRIPTION_HEADER }) => ({
    shown: { link: URI, name: TITLE, info: 'Calculator' },
    kind: 'Calculators',
    is_page: true as const,
    ...found(TITLE, DESCRIPTION_HEADER),
  })),
  ...cardSeeds.map((seed) => {
    const { id, name, issuer } = seed;
    const kind = seed.kind === 'PREPAID' ? 'Prepaid Card' : 'Credit Card';
    return { shown: { link: `/d/${id}c`, name, info: `${kind} · ${issuer}` }, kind, ...found(name, issuer, kind) };
  }),
  ...products.map(({ offer: { id, name, inst_name, pdtType, description } }) => ({
    shown: { link: `/b/${id}`, name, info: `${pdtType} · ${inst_name}` },
    kind: pdtType,
    ...found(name, inst_name, pdtType, ...description),
  })),
  // The same loan for another term is no other result.
  ...new Map(loanEntries.map((entry) => [entry.shown.name + entry.shown.link, entry])).values(),
];

const texts = articles.map((article): Entry<ArticleResult> => ({
  shown: { link: addressOf(article), title: article.title, info: article.sub_title },
  kind: article.kind,
  ...found(article.title, article.sub_title, ...article.parts.flat()),
}));

const sentence = (text: string): string => text.slice(0, 1).toUpperCase() + text.slice(1);

const terms = Object.entries(glossary).map(([key, text]): Entry<Suggestion> => {
  const name = termNames[key] ?? sentence(key.replaceAll('-', ' '));
  return { shown: { label: 'Glossary', name, text }, kind: 'term', ...found(name) };
});

/** Words that say nothing about what somebody is looking for. */
const small_words = new Set(
  wordsOf(
    'a an and are at can do does for from get how i in is it me my of on or should the to what which with you your',
  ),
);

const isLetter = (word: string): boolean => /^\p{L}$/u.test(word);

/** What somebody searches for. The last word may be unfinished. */
function askedFor(q: string): string[] {
  const words = [...new Set(wordsOf(q))];
  const telling = words.filter((word) => !small_words.has(word) && !isLetter(word));
  return telling.length ? telling : words;
}

/** Whether a text has a word that begins like this. A single letter only stands for itself. */
const has = (text: string, word: string): boolean => `${text} `.includes(isLetter(word) ? ` ${word} ` : ` ${word}`);

/** How well an entry answers: pages about the subject come first, then whatever has all the words in its name. */
function rank({ name, is_page }: Entry<unknown>, words: string[]): number {
  const named = words.filter((word) => has(name, word)).length;
  return (is_page && named === words.length ? words.length : 0) + named;
}

/**
 * The entries of each list that contain all words, the best ones first. If no list has any, those that contain most of
 * the words.
 */
function matching<Lists extends Entry<unknown>[][]>(q: string, ...all: Lists): Lists {
  const words = askedFor(q);
  const contained = ({ text }: Entry<unknown>): number => words.filter((word) => has(text, word)).length;
  const most = Math.max(...all.flat().map(contained));
  return all.map((entries) =>
    most * 2 > words.length
      ? entries.filter((entry) => contained(entry) === most).toSorted((a, b) => rank(b, words) - rank(a, words))
      : [],
  ) as Lists;
}

/** The kinds of results, if there are several to choose from. */
function refinements(entries: readonly Entry<unknown>[], names: Record<string, string> = {}): Refinement[] {
  const kinds = [...new Set(entries.map(({ kind }) => kind))];
  return kinds.map((key) => ({ key, value: names[key] ?? key }));
}

export function siteSearch({ q, kind, key, ...limits }: SiteSearchRequest): SiteSearch {
  const [inst, offered, written] = matching(q, [...directories, ...companies, ...members()], offers, texts);
  const of = <T>(entries: Entry<T>[], list?: 'offers' | 'inst'): Entry<T>[] =>
    kind ? entries.filter((entry) => list === kind && entry.kind === key) : entries;
  const [instRes, offersRes, coreRes] = [of(inst, 'inst'), of(offered, 'offers'), of(written)];
  const first = <T>(entries: Entry<T>[], count: number): T[] =>
    entries.slice(0, Number(count)).map(({ shown }) => shown);
  const best = ([entry]: Entry<unknown>[]): number => (entry ? rank(entry, askedFor(q)) : 0);
  const lists = { instRes, offersRes, coreRes };
  return {
    order: (['instRes', 'offersRes', 'coreRes'] as const).toSorted((a, b) => best(lists[b]) - best(lists[a])),
    instRes: first(instRes, limits.inst),
    offersRes: first(offersRes, limits.offers),
    coreRes: first(coreRes, limits.articles),
    refine_offers: refinements(offered),
    refine_institutions: refinements(inst, groups),
    showMoreInst: instRes.length > limits.inst,
    showMoreOffers: offersRes.length > limits.offers,
    showMoreResult: coreRes.length > limits.articles,
  };
}

const most = 4;

/** The suggestions while somebody types: short answers first, then terms, articles and stocks. */
export function suggestions(q: string): Suggestion[] {
  const [written, explained] = matching(q, texts, terms);
  const answers = written.filter(({ kind }) => kind === 'aw');
  const others = written.filter(({ kind }) => kind !== 'aw');
  const linked = (label: 'Answer' | 'Article', entries: typeof written): Suggestion[] =>
    entries.map(({ shown }) => ({ label, name: shown.title, url: shown.link }));
  const stocks = findSecurities(q).map(({ ticker, name }) => ({
    symbol: ticker,
    name,
    url: `/invest/s/${ticker.toLowerCase()}`,
  }));
  const group = (cat: string, rows: Suggestion[]): Suggestion[] =>
    rows.length ? [{ cat }, ...rows.slice(0, most)] : [];
  return [
    ...group('Answers', linked('Answer', answers)),
    ...group(
      'Glossary',
      explained.map(({ shown }) => shown),
    ),
    ...group('Articles', linked('Article', others)),
    ...group('Stocks & Funds', stocks),
  ];
}
