/*
 * Builds the pages that rank the best cards, bank products, institutions and apps. picksOf turns
 * the source of a section into picks of one common shape, without ranks; sectionOf cuts them to
 * length, and ranked numbers what is left. bestOfPage assembles the sections of a page, while
 * bestPagesOf runs the same selection without a reader to find the pages that an institution
 * leads. bestCardGroups sorts cards by wishes instead of sections. Ranks come from positions, so
 * sorting and cutting have to happen first.
 */
import type {
  BestCardGroups,
  BestOfKind,
  BestOfPageData,
  BestOfProduct,
  BestOfSection,
} from '../../contract/best-of.ts';
import type { CardNeed } from '../../contract/cards.ts';
import type { LoanRecord, ProductListRequest, ProductRecord } from '../../contract/products.ts';
import { cardRecord, fits, isSpecial } from './cards.ts';
import { ratingsOf, slugOf, specialitiesOf, specialityKeys } from '../public/institutions.ts';
import type { Reader } from '../public/membership.ts';
import { hasPreApproval, isLoanPage, loanList } from './loan-offers.ts';
import { productList } from './products.ts';
import { questionsPage } from '../public/questions.ts';
import * as seed from '../seed/best-of.ts';
import { type CardSeed, cardSeeds } from '../seed/cards.ts';
import { type Institution, institutions } from '../seed/institutions.ts';

/**
 * Matters for cards and apps: picksOf cuts product lists to three and institutions to four before
 * this applies.
 */
const most = 6;
/** How many winners of each section the page of all cards shows. */
const most_overall = 2;

const byRating = (a: CardSeed, b: CardSeed): number => b.editors - a.editors || b.rating - a.rating;
/**
 * Compares the first number of apr; a card without one counts as 0 and goes to the front.
 */
const byRate = (a: CardSeed, b: CardSeed): number => (a.apr?.[0] ?? 0) - (b.apr?.[0] ?? 0);
/** The editors recommend only cards that people can still get. */
const cards = cardSeeds.filter(({ ended }) => !ended);
/**
 * The filter makes a new array, so sorting for one need leaves the order of the shared cards
 * alone.
 */
const cardsFor = (need: CardNeed): CardSeed[] =>
  cards.filter((card) => fits(card, need) && card.kind !== 'PREPAID').sort(need === 'low-rate' ? byRate : byRating);

/**
 * Within this module the name hides TypeScript's own Pick. RANK is left out until ranked adds it.
 */
type Pick = Omit<BestOfProduct, 'RANK'>;
const ranked = (picks: Pick[]): BestOfProduct[] => picks.map((pick, i) => ({ ...pick, RANK: i + 1 }));

function ofCard(pick: CardSeed, reader?: Reader): Pick {
  // The editors' sentence is part of their notes already.
  const { editors_review, ...card } = cardRecord(pick, reader);
  // The features come after the fixed fields and replace those of the same name. The card goes
  // last, without the review that may already serve as the notes.
  return {
    ID: `${pick.id}c`,
    NAME: pick.name,
    ISSUER: pick.issuer,
    QF_AFFILIATE_LINK: card.Affiliate ? 'Y' : 'N',
    DISCONTINUED: 'N',
    EDITORS_NOTES: seed.cardNotes[pick.id] ?? editors_review,
    ...seed.features[pick.id],
    card,
  };
}

const codes: Partial<Record<string, BestOfKind>> = {
  Savings: 'svg',
  'Money Market': 'svg',
  CD: 'svg',
  Checking: 'chkg',
  'Prepaid Card': 'ppd',
  'Personal Loan': 'prsn',
  'Car Loan': 'loan',
  Mortgage: 'loan',
};

/**
 * Product types that codes doesn't list leave $product undefined. The code also picks the notes:
 * those for personal loans are found by product name, the others by the name of the institution.
 */
const ofProduct = (product: ProductRecord | LoanRecord): Pick => ({
  ID: String(product.id),
  NAME: product.name,
  ISSUER: product.inst_name,
  $product: codes[product.pdtType],
  PDT_TYPE: product.pdtType,
  QF_AFFILIATE_LINK: product.sponsored,
  ...(hasPreApproval(product.id) && { PREQUAL: 'Y' }),
  DISCONTINUED: 'N',
  DETAILS_HTML_PAGE: `/profile/${product.inst_slug}`,
  EDITORS_NOTES: codes[product.pdtType] === 'prsn' ? seed.loanNotes[product.name] : seed.bankNotes[product.inst_name],
  product,
});

function ofBank(bank: Institution): Pick {
  // The suffix keeps the ids of banks apart from those of cards, which end in "c".
  return {
    ID: `${bank.id}i`,
    NAME: bank.name,
    ISSUER: bank.name,
    $product: 'inst',
    UID: bank.id,
    QF_AFFILIATE_LINK: 'N',
    DISCONTINUED: 'N',
    EDITORS_NOTES: seed.bankNotes[bank.name] ?? bank.description,
    tags: specialitiesOf(bank).map(({ name }) => name),
    company: { ...ratingsOf(bank.id), website: bank.website, slug: slugOf(bank) },
  };
}

const ofApp = ({ id, name, maker, notes, tags, ...company }: seed.AppSeed): Pick => ({
  ID: id,
  NAME: name,
  ISSUER: maker,
  $product: 'inst',
  QF_AFFILIATE_LINK: 'N',
  DISCONTINUED: 'N',
  EDITORS_NOTES: notes,
  tags,
  company,
});

/**
 * The rating as if three more customers had found the company average. So a few good ratings can't lift it above a
 * company with many.
 */
function standing({ id }: Institution): number {
  const { rating, reviews } = ratingsOf(id);
  // A single rating of 5 gives (5 + 12) / 4 = 4.25, while 200 ratings that average 4.6 give 932 /
  // 203, about 4.59. Without reviews the result is 12 / 3 = 4, so nothing is divided by zero.
  return (rating * reviews + 3 * 4) / (reviews + 3);
}

/** The lists by their addresses. The addresses below a list have the same filters in their query. */
const lists: Record<string, ProductListRequest> = {
  'savings-accounts': { page: 'savings', at: 'sv' },
  'money-market-accounts': { page: 'savings', at: 'mm' },
  'cd-rates': { page: 'savings', at: 'cd' },
  'checking-accounts': { page: 'checking' },
  'prepaid-debit-cards': { page: 'checking', dca: 'y' },
  'personal-loans': { page: 'personal-loans' },
  'car-loans': { page: 'car-loans' },
  'mortgage-rates': { page: 'mrtg-rates' },
};

function picksOf(from: seed.Source, reader?: Reader): Pick[] {
  if ('need' in from) return cardsFor(from.need).map((card) => ofCard(card, reader));
  if ('apps' in from) return seed.apps.map(ofApp);
  if ('list' in from) {
    // The section's own filters come after the defaults of its address and override them. An
    // address that isn't in lists falls back to savings.
    const request = { ...(lists[from.at] ?? { page: 'savings' }), ...from.list, reader };
    const { page } = request;
    const { people } = isLoanPage(page) ? loanList(page, request, { as_wanted: true }) : productList(request);
    // The list contains each lender once for each of its terms.
    const names = people.map(({ name, inst_name }) => (isLoanPage(page) ? inst_name : `${name}, ${inst_name}`));
    // Keeps the first row for each name, so the order of the list decides: the names A, B, A, C
    // leave rows 0, 1 and 3. Loans go by the lender alone, so a lender appears once, but a bank
    // can appear again with another product.
    return people
      .filter((_, i) => names.indexOf(names[i] ?? '') === i)
      .slice(0, 3)
      .map(ofProduct);
  }
  return institutions
    .filter((institution) => {
      // A missing kind or speciality doesn't restrict anything.
      const is_kind = !from.kind || institution.kind === from.kind;
      const has_speciality = !from.speciality || specialityKeys(institution).includes(from.speciality);
      return institution.directory === 'banks' && is_kind && has_speciality;
    })
    .sort((a, b) => standing(b) - standing(a))
    .slice(0, 4)
    .map(ofBank);
}

const isOverall = ({ name }: seed.PageSeed): boolean => name === 'credit-cards';
const addressOf = ({ name }: seed.PageSeed): string => `/best-${name}`;

/** The link to the whole list that the picks come from. Its address names the use of a loan `pt`, the request `li`. */
function wholeList(page: seed.PageSeed, { key, from }: seed.SectionSeed): Partial<BestOfSection> {
  // The section keys of this page are names of other pages, so the key gives both the address and
  // the title of the link.
  if (isOverall(page))
    return { sectionlink: `/best-${key}`, sectionlinkname: seed.bestOfPages.find(({ name }) => name === key)?.title };
  if (!('list' in from)) return {};
  const { li, ...filters } = from.list as Record<string, string>;
  // With li "r" and amt "5000" the query is pt=r&amt=5000; without li there is no pt at all.
  const query = new URLSearchParams({ ...(li && { pt: li }), ...filters });
  return { sectionlink: `/${from.at}?${query}`, sectionlinkname: 'See the Whole List' };
}

/**
 * True for cards sorted by their rate and for lists with a srt filter, false for apps and
 * institutions.
 */
const isByFigure = (from: seed.Source): boolean =>
  'need' in from ? from.need === 'low-rate' : 'list' in from && from.list.srt !== undefined;

function sectionOf(page: seed.PageSeed, section: seed.SectionSeed, reader: Reader): BestOfSection {
  return {
    LINK_URL: section.key,
    LINK_NAME: section.name,
    COMMENT: section.comment,
    cards: ranked(picksOf(section.from, reader).slice(0, isOverall(page) ? most_overall : most)),
    by_figure: isByFigure(section.from),
    ...wholeList(page, section),
  };
}

export function bestOfPage(name: string, reader: Reader): BestOfPageData | undefined {
  const page = seed.bestOfPages.find((row) => row.name === name);
  if (!page) return undefined;
  const URI = addressOf(page);
  const family = seed.familyOf(page);
  // Comparing the objects themselves is enough to leave out the page, because both come from
  // seed.bestOfPages.
  const related = seed.bestOfPages.filter((other) => other !== page && seed.familyOf(other) === family);
  return {
    page_info: {
      URI,
      ID: `best-${name}`,
      TITLE: page.title,
      DESC_CONT_SECONDARY: page.about,
      DESC_FTR_NEW: seed.methods[family],
      ...(page.short && { BRD_CRMB_TXT: page.short, BRD_CRMB_HREF: URI }),
      QUESTIONS: seed.questions[family],
    },
    pdtType: page.pdtType,
    is_best_overall: isOverall(page),
    sections: page.sections.map((section) => sectionOf(page, section, reader)),
    ...(name === 'budget-apps' && { companyCompares: seed.budgetCompare }),
    qna_header: `${page.title} Q&A`,
    qna_data: questionsPage(URI, reader.self),
    expertsheader: 'Ask the Experts',
    experts: family === 'cards' ? seed.cardExperts : [],
    relatedUriTitle: 'More Best-of Lists',
    relatedUris: related.map((other) => ({ URI: addressOf(other), NAME: other.title })),
  };
}

/** The lists that an institution leads in some way. */
export const bestPagesOf = (institution: Institution): { URI: string; NAME: string }[] =>
  seed.bestOfPages
    .filter(({ sections }) => sections.some(({ from }) => picksOf(from)[0]?.ISSUER === institution.name))
    .map((page) => ({ URI: addressOf(page), NAME: page.title }));

/** Secured cards and those for students count, too: some people can’t get any others yet. */
const isPersonal = (card: CardSeed): boolean => card.kind !== 'PREPAID' && !fits(card, 'business');
/** Cards that only some people can get come last. */
const usualFirst = (a: CardSeed, b: CardSeed): number => Number(isSpecial(a)) - Number(isSpecial(b)) || byRating(a, b);

/** What people may want from a card, under the names that the questions use. */
const wishes: Record<string, (card: CardSeed) => boolean> = {
  Rewards: (card) => isPersonal(card) && Boolean(card.earns),
  'Balance Transfers': (card) => fits(card, 'balance-transfer'),
  'New Purchases': (card) => !isSpecial(card) && card.purchases !== undefined,
  Business: (card) => fits(card, 'business'),
  'No Annual Fee': (card) => isPersonal(card) && card.fee === 0,
  Student: (card) => fits(card, 'student') && card.kind !== 'PREPAID',
  secured: ({ kind }) => kind === 'SECURED',
  // Being without a deposit isn't enough: the card must also fit the need of building credit.
  unsecured: (card) => card.kind === 'CREDIT' && fits(card, 'building-credit'),
};

/**
 * The groups aren't cut to a length, and a card can be in several, with a rank of its own in each.
 * The filter copies the cards, so the sort changes no other list.
 */
export const bestCardGroups = (reader: Reader): BestCardGroups =>
  Object.fromEntries(
    Object.entries(wishes).map(([wish, answers]) => [
      wish,
      {
        cards: ranked(
          cards
            .filter(answers)
            .sort(usualFirst)
            .map((card) => ofCard(card, reader)),
        ),
      },
    ]),
  );
