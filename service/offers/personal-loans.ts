import { CalculateApprOdds, creditCodeOf, lowestScore } from '../../contract/approval-odds.ts';
import type {
  LenderRating,
  LoanOffer,
  LoanOfferGroup,
  LoanRequestRecord,
  PrequalOffers,
  PrequalSearch,
} from '../../contract/offers.ts';
import { type LoanPageKind, type ProductFilters, usualLoans } from '../../contract/products.ts';
import { dayFromNow } from '../core/clock.ts';
import { scoreOf } from '../figures/credit.ts';
import { incomeOf } from '../figures/household.ts';
import { ratingsOf, slugOf } from '../public/institutions.ts';
import { isOpenTo, mustJoin } from '../public/membership.ts';
import { institutions } from '../seed/institutions.ts';
import { loans } from '../seed/loan-offers.ts';
import { editors } from '../seed/offered-by.ts';
import type { Member } from '../state.ts';
import { loansFor } from './loan-offers.ts';

/**
 * The loans that this member could get, the one with the lowest APR first. They are the same as on the pages with all
 * rates. `surcharge` is added to each rate.
 */
export function loanOffers(
  member: Member,
  page: LoanPageKind,
  wanted: ProductFilters,
  surcharge?: number,
): LoanOffer[] {
  const score = scoreOf(member).score ?? 0;
  const facts = { income: String(incomeOf(member) ?? ''), crd: creditCodeOf(score) };
  const lenders = new Map(
    institutions
      .filter((lender) => isOpenTo(lender, member) !== false)
      .map((lender) => [lender.name, mustJoin(lender, { self: member })]),
  );
  return loansFor(page, { ...facts, ...wanted }, surcharge)
    .filter(({ minStanding }) => !score || score >= (lowestScore(minStanding) ?? 0))
    .filter(({ inst_name }) => lenders.has(inst_name))
    .map((loan): LoanOffer => ({
      offerId: String(loan.id),
      originator: { id: loan.inst_slug, lender: loan.inst_name },
      loanAmount: loan.loan_amt,
      termLength: loan.term,
      displayApr: loan.apr,
      monthlyPayment: loan.monthlyPayment,
      estimatedFee: loan.new_fee,
      url: `/r/?id=${loan.id}l`,
      // Without a score, the odds are unknown.
      approvalOddsRating: score ? CalculateApprOdds(score, loan.minStanding) : '',
      marketingBullets: loan.description,
      disclosure: loan.disclosure,
      must_join: lenders.get(loan.inst_name),
    }))
    .toSorted((a, b) => a.displayApr - b.displayApr);
}

/** Each lender's ratings by members and editors, the same as on its profile. */
export const lenderRatings = (): Record<string, LenderRating> =>
  Object.fromEntries(
    institutions
      .filter(({ name }) => loans.some(({ offer }) => offer.inst_name === name))
      .map((bank) => {
        const { rating, reviews: votes } = ratingsOf(bank.id);
        return [slugOf(bank), { rating, votes, editor: editors[bank.name] ?? 0, url: `/profile/${slugOf(bank)}` }];
      }),
  );

const terms = [36, 60];

const groupsOf = (offers: LoanOffer[], amount: number): LoanOfferGroup[] =>
  terms
    .map((months) => ({ amount, months, offers: offers.filter(({ termLength }) => termLength === months) }))
    .filter((group) => group.offers.length);

/** The best offers for a usual loan, for members who haven't asked lenders yet. */
export function partnerLoans(member: Member): LoanOfferGroup[] {
  const amt = usualLoans['personal-loans'];
  const open = loanOffers(member, 'personal-loans', { amt: String(amt) }).filter(({ must_join }) => !must_join);
  const [group] = groupsOf(open, amt);
  return group ? [{ ...group, offers: group.offers.slice(0, 2) }] : [];
}

/** The lenders that say what a loan would cost before the member applies. */
const lenders = [
  ...new Set(
    loans.flatMap(({ page, pre_approval, offer }) =>
      page === 'personal-loans' && pre_approval ? offer.inst_name : [],
    ),
  ),
];

/**
 * Offers from those that have answered, for the requested amount and for half of it. For each amount, terms with a
 * payment as low as the member would like come first.
 */
function groupsFor(member: Member, request: LoanRequestRecord, answered: number): LoanOfferGroup[] {
  const { idealAmount = 0, annualIncome = 0, idealMonthlyPayment = Infinity } = request;
  const isLow = ({ offers }: LoanOfferGroup): boolean =>
    offers.some(({ monthlyPayment }) => monthlyPayment <= idealMonthlyPayment);
  const half = Math.max(1_000, Math.round(idealAmount / 1_000) * 500);
  const asked = lenders.slice(0, answered);
  return [...new Set([idealAmount, half])].flatMap((amount) => {
    const wanted = { amt: String(amount), income: String(annualIncome), onl: 'y' };
    const offers = loanOffers(member, 'personal-loans', wanted);
    return groupsOf(
      offers.filter(({ originator }) => asked.includes(originator.lender)),
      amount,
    ).toSorted((a, b) => Number(isLow(b)) - Number(isLow(a)));
  });
}

const countOf = (groups: LoanOfferGroup[]): number => groups.reduce((sum, { offers }) => sum + offers.length, 0);

function result(request: LoanRequestRecord, offerGroups: LoanOfferGroup[]): PrequalOffers {
  const offers = offerGroups.flatMap((group) => group.offers);
  const first = lenders.flatMap((name) => offers.find(({ originator }) => originator.lender === name) ?? []);
  return {
    offerCount: countOf(offerGroups),
    offerGroups,
    indexesToShow: offerGroups.flatMap(({ amount }, place) => (amount === request.idealAmount ? place : [])),
    noOfferLenders: lenders.filter((name) => !first.some(({ originator }) => originator.lender === name)),
    disclosures: first.map(({ originator: { lender }, marketingBullets, url }) => ({
      lender,
      content: `${marketingBullets.at(-1) ?? ''} You apply with ${lender}, which looks at your credit report then: <a href="${url}">all terms</a>.`,
    })),
    ratings: lenderRatings(),
  };
}

/** Lenders keep to their answers for this many days. Then, they have to look at the credit report again. */
const days_valid = 30;
const validSearch = ({ loanSearch }: Member): Member['loanSearch'] =>
  loanSearch && loanSearch.day >= dayFromNow(-days_valid) ? loanSearch : null;

/** The best offers for the amount that the member asked for, one from each lender. */
export function bestLoans(member: Member): LoanOffer[] {
  const search = validSearch(member);
  if (!search) return [];
  const { request, answered } = search;
  const offers = groupsFor(member, request, answered)
    .filter(({ amount }) => amount === request.idealAmount)
    .flatMap((group) => group.offers)
    .toSorted((a, b) => a.displayApr - b.displayApr);
  const from = offers.map(({ originator }) => originator.id);
  return offers.filter(({ originator }, i) => from.indexOf(originator.id) === i).slice(0, 2);
}

/** The sample's lenders don't take time. Instead, each call means that one more lender has answered. */
export function nextAnswer(member: Member): PrequalSearch {
  const request = { ...member.loanSearch?.request, phoneForPrequal: undefined, phoneNumber: undefined };
  const search = validSearch(member);
  if (!search) return { status: 'NONE', found: 0, progress: 0, request };
  const is_done = search.answered >= lenders.length;
  if (!is_done) search.answered += 1;
  const groups = groupsFor(member, request, search.answered);
  const progress = Math.round((search.answered / lenders.length) * 100);
  return {
    status: is_done ? 'DONE' : 'PENDING',
    found: countOf(groups),
    progress,
    request,
    ...(is_done && { value: result(request, groups) }),
  };
}
