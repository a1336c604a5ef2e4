import type {
  LenderRating,
  LoanOffer,
  LoanOfferGroup,
  LoanRequestRecord,
  PrequalOffers,
  PrequalSearch,
} from '../../contract/offers.ts';
import { centsOf } from '../core/cents.ts';
import { ratingsOf, slugOf } from '../public/institutions.ts';
import { paymentFor } from '../accounts/payoff.ts';
import { institutions } from '../seed/institutions.ts';
import { type Lender, lenders, type LoanSeed } from '../seed/lenders.ts';
import { editors } from '../seed/offered-by.ts';

interface Terms {
  cents: number;
  rate: number;
  months: number;
  /** Percent of the amount. */
  fee?: number;
}

export const loanOffer = ({ id, name, bullets }: Lender, { cents, rate, months, fee = 0 }: Terms): LoanOffer => ({
  offerId: `${id}-${cents / 100}-${months}`,
  originator: { id, lender: name },
  loanAmount: cents / 100,
  termLength: months,
  displayApr: rate,
  monthlyPayment: paymentFor(cents, rate, months) / 100,
  estimatedFee: Math.round((cents * fee) / 100) / 100,
  url: `/r/?id=${id}l`,
  approvalOddsRating: (editors[name] ?? 0) > 4.3 ? 'Very Good' : 'Good',
  marketingBullets: bullets,
});

/** Each lender's ratings by members and editors, the same as on its profile. */
export const lenderRatings = (): Record<string, LenderRating> =>
  Object.fromEntries(
    lenders.flatMap(({ id, name }) => {
      const bank = institutions.find((institution) => institution.name === name);
      if (!bank) return [];
      const { overall, total } = ratingsOf(bank);
      return [[id, { rating: overall, votes: total, editor: editors[name] ?? 0, url: `/profile/${slugOf(bank)}` }]];
    }),
  );

const personal = lenders.flatMap((lender) => (lender.personal ? { lender, terms: lender.personal } : []));

/** The offer of one lender, if it gives such a loan and the member can afford it. */
function offerOf({ lender, terms }: (typeof personal)[number], cents: number, months: number, income: number) {
  const rate = Math.round((terms.rate + (months - 36) * 0.05) * 10) / 10;
  const offer = loanOffer(lender, { cents, rate, months, fee: terms.fee });
  const is_lent = offer.loanAmount <= terms.most && offer.monthlyPayment <= (income / 12) * terms.share_of_income;
  return is_lent ? offer : [];
}

function group(cents: number, months: number, income: number, asked_lenders = personal): LoanOfferGroup {
  const offers = asked_lenders.flatMap((entry) => offerOf(entry, cents, months, income));
  return { amount: cents / 100, months, offers: offers.toSorted((a, b) => a.displayApr - b.displayApr) };
}

/** The best offer for a loan with this term. */
export const personalLoanOffer = (cents: number, months: number, income: number): LoanOffer | undefined =>
  group(cents, months, income).offers[0];

/** Offers for a usual loan and a usual income, for members who haven't asked lenders yet. */
export const partnerLoans = (): LoanOfferGroup[] => [group(1_000_000, 36, 60_000, personal.slice(0, 2))];

/** Offers for the requested amount, and for half of it. */
function groupsFor(
  { idealAmount = 0, annualIncome = 0 }: LoanRequestRecord,
  asked_lenders: typeof personal,
): LoanOfferGroup[] {
  const half = Math.max(1_000, Math.round(idealAmount / 1_000) * 500);
  return [...new Set([idealAmount, half])]
    .flatMap((amount) => [36, 60].map((months) => group(centsOf(amount), months, annualIncome, asked_lenders)))
    .filter(({ offers }) => offers.length);
}

const countOf = (groups: LoanOfferGroup[]): number => groups.reduce((sum, { offers }) => sum + offers.length, 0);

function result(request: LoanRequestRecord): PrequalOffers {
  const offerGroups = groupsFor(request, personal);
  const offers_so_far = offerGroups.flatMap(({ offers }) => offers);
  const [yes, no] = [true, false].map((is_found) =>
    personal.filter(({ lender }) => offers_so_far.some(({ originator }) => originator.id === lender.id) === is_found),
  );
  return {
    offerCount: countOf(offerGroups),
    offerGroups,
    indexesToShow: offerGroups.flatMap(({ amount }, place) => (amount === request.idealAmount ? place : [])),
    noOfferLenders: (no ?? []).map(({ lender }) => lender.name),
    disclosures: (yes ?? []).map(({ lender, terms }) => ({
      lender: lender.name,
      content: `Rates from ${terms.rate}% APR, fees of ${terms.fee}% of the loan. You apply with ${lender.name}, which looks at your credit report then: <a href="/r/?id=${lender.id}l">all terms</a>.`,
    })),
    ratings: lenderRatings(),
  };
}

/** The best offers for the amount that the member asked for, one from each lender. */
export function bestLoans({ loanSearch }: LoanSeed): LoanOffer[] {
  if (!loanSearch) return [];
  const { request, answered } = loanSearch;
  const offers = groupsFor(request, personal.slice(0, answered))
    .filter(({ amount }) => amount === request.idealAmount)
    .flatMap((group) => group.offers)
    .toSorted((a, b) => a.displayApr - b.displayApr);
  const lenders = offers.map(({ originator }) => originator.id);
  return offers.filter(({ originator }, i) => lenders.indexOf(originator.id) === i).slice(0, 2);
}

/** The sample's lenders don't take time. Instead, each call means that one more lender has answered. */
export function nextAnswer({ loanSearch }: LoanSeed): PrequalSearch {
  if (!loanSearch) return { status: 'NONE', found: 0, progress: 0 };
  const { request } = loanSearch;
  const is_done = loanSearch.answered >= personal.length;
  if (!is_done) loanSearch.answered += 1;
  const count = countOf(groupsFor(request, personal.slice(0, loanSearch.answered)));
  const progress = Math.round((loanSearch.answered / personal.length) * 100);
  return { status: is_done ? 'DONE' : 'PENDING', found: count, progress, ...(is_done && { value: result(request) }) };
}
