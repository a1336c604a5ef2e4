/*
 * Prices insurance for visitors, members and the page of cheap car insurance. All three paths end
 * in quotes, which multiplies a company's base price by a factor for each trait, drops companies
 * that decline one, and sorts the rest by price; offerOf then adds the institution's ratings and
 * slug. Visitors' answers become traits in traitsOf, while the page of cheap insurance uses fixed
 * groups of traits to find leaders and ranks. Each insurer needs an institution of exactly the
 * same name, since the two are joined by it.
 */
import {
  ageGroups,
  creditGroupOf,
  type CheapestFor,
  type CheapInsurancePage,
  type InsuranceCompany,
  type InsuranceOffer,
  type InsuranceType,
  type QuoteFilters,
} from '../../contract/insurance.ts';
import { now } from '../core/clock.ts';
import { ratingsOf, slugOf } from '../public/institutions.ts';
import {
  cities,
  footer_data,
  home_ages,
  insuranceExperts,
  type Insurer,
  insurers,
  intro,
  surcharges,
  type Trait,
} from '../seed/insurance.ts';
import { type Institution, institutions } from '../seed/institutions.ts';
import { scoreOf } from '../figures/credit.ts';
import { ageOn, hadAccident, ownsHome } from '../figures/household.ts';
import type { Member } from '../state.ts';

/**
 * Answers may arrive as text or as numbers, so 1 and '1' both count as yes, and a missing answer
 * counts as no.
 */
const yes = (answer: unknown): boolean => String(answer) === '1';

/**
 * Unanswered questions add no trait, so they leave the price alone. That is why being uninsured
 * needs an explicit 0 and a license must be given before it can count as not active.
 */
function traitsOf({ age, score, currently_insured, ho, accident, dui, sr_22, license }: QuoteFilters): Trait[] {
  const all: [boolean, string][] = [
    [Boolean(age), `age-${age}`],
    [Boolean(score), `score-${score}`],
    [String(currently_insured) === '0', 'uninsured'],
    [yes(ho), 'owner'],
    [yes(accident), 'accident'],
    [yes(dui), 'dui'],
    [yes(sr_22), 'sr_22'],
    [Boolean(license) && license !== 'active', 'license'],
  ];
  return all.flatMap(([holds, trait]) => (holds ? (trait as Trait) : []));
}

const isHome = (type: string | undefined): type is 'home' | 'renter' => type === 'home' || type === 'renter';

interface Quote {
  type: InsuranceType;
  insurer: Insurer;
  monthly: number;
}

/** What each company charges a person with these traits, the cheapest first. */
function quotes(type: InsuranceType, traits: readonly Trait[], start = 1): Quote[] {
  // A company without a base price for this type doesn't sell it and is left out, just like one
  // that declines any of the traits.
  return insurers
    .flatMap((insurer) => {
      const base = insurer[type];
      if (!base || traits.some((trait) => insurer.declines?.includes(trait))) return [];
      // Factors multiply, and a missing one counts as 1. A base of 100 with a surcharge of 1.5 and
      // a knack of 0.9 would come to 135. An undefined start, as for a zip or an age without an
      // entry, falls back to 1.
      const change = traits.reduce((all, trait) => all * (surcharges[trait] ?? 1) * (insurer.knack[trait] ?? 1), start);
      return { type, insurer, monthly: Math.round(base * change) };
    })
    .sort((a, b) => a.monthly - b.monthly);
}

function institutionOf({ name }: Insurer): Institution {
  const match = institutions.find((institution) => institution.name === name);
  if (!match) throw new Error(`${name} has no profile`);
  return match;
}

function offerOf({ type, insurer, monthly }: Quote): InsuranceOffer {
  const institution = institutionOf(insurer);
  // A company without separate texts for homes shows its general ones there too.
  const { headline, points } = (type !== 'car' && insurer.homes) || insurer;
  return {
    id: institution.id,
    name: insurer.name,
    headline,
    points,
    monthly,
    ...ratingsOf(institution.id),
    slug: slugOf(institution),
  };
}

/** The price for a home doesn't depend on how its owner drives. */
export function quotesFor({ type, zip, ...filters }: QuoteFilters): InsuranceOffer[] {
  // Only the first two characters of the zip choose the factor for the place. It must stay text,
  // or a leading zero would be lost.
  if (!isHome(type)) return quotes('car', traitsOf(filters), cities[String(zip ?? '').slice(0, 2)]).map(offerOf);
  const { age = '', score, currently_insured } = filters;
  return quotes(type, traitsOf({ score, currently_insured }), home_ages[age]).map(offerOf);
}

/** The insurance that this member may need, with the prices that its page of quotes shows first. */
export function insuranceFor(member: Member): {
  type: InsuranceType;
  offers: InsuranceOffer[];
} {
  const { money, report, birthday, uninsured } = member;
  const owns = ownsHome(member);
  const has_car = money.assets.some(({ kind, id }) => kind === 'vehicle' && !uninsured.includes(id));
  // When it isn't known whether the member owns a home, owns is null and the type is home; renter
  // needs a definite false.
  const type = has_car ? 'car' : owns === false ? 'renter' : 'home';
  // Without a birthday the age counts as 0. Number-like keys are listed in ascending order, so
  // findLast below picks the oldest group that the member has reached.
  const years = ageOn(now(), birthday) ?? 0;
  const offers = quotesFor({
    type,
    zip: report.userData.addresses[0]?.postalCode,
    age: Object.keys(ageGroups).findLast((youngest) => Number(youngest) <= years),
    score: creditGroupOf(scoreOf(member).score),
    ...(owns !== null && { ho: owns ? '1' : '0' }),
    ...(hadAccident(member) && { accident: '1' }),
  });
  return { type, offers: offers.slice(0, 2) };
}

/** The insurer with this id, to redirect to its site. */
export const insurerById = (id: string): Insurer | undefined =>
  insurers.find((insurer) => String(institutionOf(insurer).id) === id);

const categories: Record<string, Trait[]> = {
  'Young Drivers': ['age-16'],
  'Drivers 65 and Older': ['age-65'],
  'Excellent Credit': ['score-excellent'],
  'Poor Credit': ['score-bad'],
  'After an Accident': ['accident'],
  'After a DUI': ['dui'],
};

/**
 * traitsOf never yields these two traits, so gender affects the ranks on the page of cheap
 * insurance but no visitor's quote.
 */
const genders: Record<string, Trait[]> = { Women: ['women'], Men: ['men'] };
const ages = Object.fromEntries(
  Object.entries(ageGroups).map(([age, text]) => [
    `Drivers ${text.replace('Under', 'under')}`,
    [`age-${age}` as Trait],
  ]),
);

/** The group of drivers for which this company has its best rank. */
function bestRank(insurer: Insurer, groups: Record<string, Trait[]>): { place: number; group: string } {
  const [best] = Object.entries(groups)
    .map(([group, traits]) => ({
      group,
      place: quotes('car', traits).findIndex((quote) => quote.insurer === insurer) + 1,
    }))
    .sort((a, b) => a.place - b.place);
  return best ?? { place: 0, group: '' };
}

function companyOf(quote: Quote, cheapest: readonly CheapestFor[]): InsuranceCompany {
  const gender = bestRank(quote.insurer, genders);
  const age = bestRank(quote.insurer, ages);
  const offer = offerOf(quote);
  // A company that leads several categories is labelled with the one listed first.
  const leads = cheapest.find(({ id }) => id === offer.id);
  return {
    ...offer,
    // A company that isn't first for any age or gender may still be the cheapest in another category.
    ...(gender.place > 1 && age.place > 1 && leads && { filter_category: `Cheapest: ${leads.category}` }),
    rank_gender_num: gender.place,
    rank_gender: gender.group,
    rank_agegroup_num: age.place,
    rank_agegroup: age.group,
  };
}

/**
 * The category leaders are worked out first because companyOf searches them for its label. A
 * category that every company declines is left out.
 */
export function cheapInsurancePage(): CheapInsurancePage {
  const ccibw = Object.entries(categories).flatMap(([category, traits]): CheapestFor[] => {
    const [first] = quotes('car', traits);
    if (!first) return [];
    const { id, name, monthly, slug } = offerOf(first);
    return [{ id, name, avatar: '', category, monthly, slug, redirect: true }];
  });
  return {
    intro,
    companies: quotes('car', []).map((quote) => companyOf(quote, ccibw)),
    ccibw,
    footer_data,
    experts: insuranceExperts,
    expertsheader: 'Ask the Experts: Car Insurance',
  };
}
