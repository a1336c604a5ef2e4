import type {
  ArticleResult,
  InstitutionResult,
  OfferResult,
  Refinement,
  SiteSearch,
  SiteSearchRequest,
  Suggestion,
} from '../../contract/search.ts';
import { addressOf } from './education.ts';
import { slugOf } from './institutions.ts';
import { placeName } from '../seed/cities.ts';
import { articles } from '../seed/education.ts';
import { glossary, termNames } from '../seed/glossary.ts';
import { institutions } from '../seed/institutions.ts';
import { products } from '../seed/products.ts';
import { cardSeeds } from '../seed/cards.ts';
import { state } from '../core/state.ts';
import { findSecurities } from '../accounts/stocks.ts';

interface Entry<T> {
  shown: T;
  /** The key of the refinement that the entry belongs to. */
  kind: string;
  /** Everything that the entry can be found by, in lower case. */
  text: string;
}

const textOf = (...parts: (string | undefined)[]): string =>
  parts
    .join(' ')
    .replace(/<[^>]*>/g, ' ')
    .toLowerCase();

const groups: Record<string, string> = {
  banks: 'Banks and Credit Unions',
  insurances: 'Insurance',
  'financial-advisors': 'Financial Advisors',
  attorneys: 'Attorneys',
  mortgages: 'Mortgage Companies',
  'real-estate': 'Real Estate Agents',
  members: 'Members',
};

const companies = institutions.map((institution): Entry<InstitutionResult> => {
  const group = groups[institution.directory] ?? '';
  const info = `${institution.title ?? group} · ${placeName(institution.city)}`;
  return {
    shown: { link: `/profile/${slugOf(institution)}`, name: institution.name, info },
    kind: institution.directory,
    text: textOf(institution.name, info, group, institution.description),
  };
});

/** The members who have a public profile. */
const members = (): Entry<InstitutionResult>[] =>
  state.members
    .filter(({ publicInfo }) => publicInfo.active)
    .map(({ publicInfo: info, signon }) => {
      const link = `/profile/${signon.id}i`;
      const { company_name, company_type = '' } = info;
      const name = company_name ?? `${info.first_name} ${info.last_name}`;
      const text = textOf(name, signon.un, company_type, info.job, info.specialties);
      if (company_name) return { shown: { link, name, info: company_type }, kind: 'members', text };
      return { shown: { link, name, info: info.job, member: true, username: signon.un }, kind: 'members', text };
    });

const offers: Entry<OfferResult>[] = [
  ...cardSeeds.map(({ id, name, issuer }) => ({
    shown: { link: `/d/${id}c`, name, info: `Credit Card · ${issuer}` },
    kind: 'Credit Card',
    text: textOf(name, issuer, 'credit card'),
  })),
  ...products.map(({ offer: { id, name, inst_name, pdtType, description } }) => ({
    shown: { link: `/b/${id}`, name, info: `${pdtType} · ${inst_name}` },
    kind: pdtType,
    text: textOf(name, inst_name, pdtType, ...description),
  })),
];

const texts = articles.map((article): Entry<ArticleResult> => ({
  shown: { link: addressOf(article), title: article.title, info: article.sub_title },
  kind: article.kind,
  text: textOf(article.title, article.sub_title, ...article.parts.flat()),
}));

/** The entries that contain every word. Those with the words in their name come first. */
function matching<T>(entries: readonly Entry<T>[], q: string): Entry<T>[] {
  const words = q.toLowerCase().split(/\s+/).filter(Boolean);
  if (!words.length) return [];
  const name = ({ text }: Entry<T>): string => text.slice(0, 60);
  const hits = entries.filter(({ text }) => words.every((word) => text.includes(word)));
  const first = (entry: Entry<T>): number => (words.every((word) => name(entry).includes(word)) ? 0 : 1);
  return hits.toSorted((a, b) => first(a) - first(b));
}

/** The kinds of results, if there are several to choose from. */
function refinements(entries: readonly Entry<unknown>[], names: Record<string, string> = {}): Refinement[] {
  const kinds = [...new Set(entries.map(({ kind }) => kind))];
  return kinds.map((key) => ({ key, value: names[key] ?? key }));
}

export function siteSearch({ q, kind, key, ...limits }: SiteSearchRequest): SiteSearch {
  const [inst, offered, written] = [matching([...companies, ...members()], q), matching(offers, q), matching(texts, q)];
  const of = <T>(entries: Entry<T>[], list?: 'offers' | 'inst'): Entry<T>[] =>
    kind ? entries.filter((entry) => list === kind && entry.kind === key) : entries;
  const [instRes, offersRes, coreRes] = [of(inst, 'inst'), of(offered, 'offers'), of(written)];
  const first = <T>(entries: Entry<T>[], count: number): T[] =>
    entries.slice(0, Number(count)).map(({ shown }) => shown);
  return {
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
const sentence = (text: string): string => text.slice(0, 1).toUpperCase() + text.slice(1);

/** The terms of the glossary whose name contains what was typed: "annual-fee" is the "Annual fee". */
function terms(q: string): Suggestion[] {
  const typed = q.trim().toLowerCase();
  return Object.entries(glossary)
    .map(([key, text]) => ({ name: termNames[key] ?? sentence(key.replaceAll('-', ' ')), text }))
    .filter(({ name }) => name.toLowerCase().includes(typed))
    .slice(0, most)
    .map((term) => ({ label: 'Glossary', ...term }));
}

/** The suggestions while somebody types: short answers first, then terms, articles and stocks. */
export function suggestions(q: string): Suggestion[] {
  const all = matching(texts, q);
  const stocks = findSecurities(q).slice(0, most);
  const group = (cat: string, label: 'Answer' | 'Article', entries: typeof all): Suggestion[] =>
    entries.length
      ? [{ cat }, ...entries.slice(0, most).map(({ shown }) => ({ label, name: shown.title, url: shown.link }))]
      : [];
  const explained = terms(q);
  return [
    ...group(
      'Answers',
      'Answer',
      all.filter(({ kind }) => kind === 'aw'),
    ),
    ...(explained.length ? [{ cat: 'Glossary' }, ...explained] : []),
    ...group(
      'Articles',
      'Article',
      all.filter(({ kind }) => kind !== 'aw'),
    ),
    ...(stocks.length ? [{ cat: 'Stocks & Funds' }] : []),
    ...stocks.map(({ ticker, name }) => ({ symbol: ticker, name, url: `/invest/s/${ticker.toLowerCase()}` })),
  ];
}
