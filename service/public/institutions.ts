/*
 * Turns seeded institutions into the records that directories list, and offers the lookups that
 * profiles need. `recordOf` brings everything together: facts from the seed, ratings from the
 * reviews, and the number of answers from the community state. For banks, products and some
 * specialities are also derived from the lists of accounts, loans and cards, so a change in those
 * lists shows up here without touching the institution.
 */
import type { InstitutionRecord, NamedLink } from '../../contract/institutions.ts';
import { ratingSummary } from './reviews.ts';
import { placeName } from '../seed/cities.ts';
import { cardSeeds } from '../seed/cards.ts';
import { type Institution, institutions, slugOf, specialityNames } from '../seed/institutions.ts';
import { loans } from '../seed/loan-offers.ts';
import { products } from '../seed/products.ts';
import { state } from '../state.ts';

export { slugOf };

/**
 * The comparison is strict, so a caller with an id from an address must convert it first. NaN
 * finds nothing.
 */
export const findInstitution = (id: number): Institution | undefined =>
  institutions.find((institution) => institution.id === id);

/** The average rating and the number of ratings, as directories, profiles and reviews show them. */
export function ratingsOf(id: number): { rating: number; reviews: number } {
  const { overall: rating, total: reviews } = ratingSummary(String(id));
  return { rating, reviews };
}

/** The number of answers in the questions section of a profile. */
function answersAbout(id: number): number {
  // An answer knows only the id of its question, so the questions of this profile are collected
  // first. Their `uri` must have exactly this form, which is also what profiles pass to
  // `questionsPage`.
  const { questions, answers } = state.community;
  const asked = new Set(questions.filter(({ uri }) => uri === `/profile/${id}i`).map((question) => question.id));
  return answers.filter(({ below }) => asked.has(below)).length;
}

export const addressOf = ({ street, city, zip }: Institution): string => `${street}, ${placeName(city)} ${zip}`;

type Has = (bank: Institution) => boolean;
/**
 * One matching product is enough. Several types can stand for one entry: a bank that has only a
 * money market account is still listed under Savings.
 */
const hasAccount =
  (...types: string[]): Has =>
  ({ id }) =>
    products.some(({ inst_id, offer }) => inst_id === id && types.includes(offer.pdtType));
const hasLoan =
  (kind: string): Has =>
  ({ id }) =>
    loans.some(({ inst_id, page }) => inst_id === id && page === kind);
const lendsForHomes = hasLoan('mrtg-rates');
const lendsForCars = hasLoan('car-loans');

/** Specialities and products of banks that follow from our lists. */
const listed: { specialities: Record<string, Has>; products: Record<string, Has> } = {
  specialities: {
    'student-accounts': ({ id }) => products.some(({ inst_id, students }) => inst_id === id && students),
    'home-loans': lendsForHomes,
    'car-loans': lendsForCars,
  },
  products: {
    Checking: hasAccount('Checking'),
    Savings: hasAccount('Savings', 'Money Market'),
    Certificates: hasAccount('CD'),
    'Prepaid Cards': hasAccount('Prepaid Card'),
    'Credit Cards': ({ name }) => cardSeeds.some(({ issuer, ended }) => issuer === name && !ended),
    'Home Loans': lendsForHomes,
    'Home Equity Loans': hasLoan('heloc'),
    'Car Loans': lendsForCars,
    'Personal Loans': hasLoan('personal-loans'),
  },
};
/**
 * Other directories get nothing derived, so their institutions show only what the seed says.
 */
const listedFor = (institution: Institution, facts: Record<string, Has>): string[] =>
  institution.directory === 'banks' ? Object.keys(facts).filter((key) => facts[key]?.(institution)) : [];

/**
 * The institution's own keys come first here, while `productsOf` puts the derived ones first.
 * Neither removes duplicates.
 */
export const specialityKeys = (institution: Institution): string[] => [
  ...institution.specialities,
  ...listedFor(institution, listed.specialities),
];
export const productsOf = (institution: Institution): string[] => [
  ...listedFor(institution, listed.products),
  ...institution.products,
];

/**
 * A key without a name in this directory is shown as it is.
 */
export const specialitiesOf = (institution: Institution): NamedLink[] =>
  specialityKeys(institution).map((key) => ({ name: specialityNames[institution.directory][key] ?? key }));

/** An institution in the form that directories list. */
export function recordOf(institution: Institution): InstitutionRecord {
  const { id, name, title, kind: type, pdt_type, city, phone, website, description, award, credentials } = institution;
  return {
    id,
    name,
    title,
    type,
    pdt_type,
    address: addressOf(institution),
    lat: institution.lat,
    lng: institution.lng,
    phone,
    website,
    description,
    award,
    credentials,
    specialities: specialitiesOf(institution),
    products: productsOf(institution).map((product) => ({ name: product })),
    branches: institution.branches,
    ...ratingsOf(id),
    answers: answersAbout(id),
    inst_slug: slugOf(institution),
    city: city.name,
    state: city.state,
  };
}
