import {
  type CreditCode,
  creditCodes,
  type LoanPageKind,
  type LoanRecord,
  type ProductFilters,
  type ProductList,
  type ProductListRequest,
  usualCredit,
  usualDown,
  usualLoans,
} from '../../contract/products.ts';
import { levelPayment } from '../figures/payoff.ts';
import { ratingsOf } from '../public/institutions.ts';
import { listFrom, listOf, type ListRequest, offerFor, type Rule } from './product-list.ts';
import { type LoanSeed, loans } from '../seed/loan-offers.ts';

/** The loan that somebody asks for, and facts about them. */
interface RequestedLoan {
  amt: number;
  dp: number;
  crd: CreditCode;
  /** Percent that are added to the usual rate, because of what the member has told us. */
  surcharge?: number;
}

const isCredit = (code: string | undefined): code is CreditCode =>
  code !== undefined && Object.hasOwn(creditCodes, code);

function requestedIn({ amt, dp, crd }: ProductListRequest, page: LoanPageKind): RequestedLoan {
  const amount = Math.max(0, Number(amt ?? usualLoans[page]) || 0);
  return {
    amt: amount,
    dp: Math.max(0, Number(dp ?? usualDown(page, amount)) || 0),
    crd: isCredit(crd) ? crd : usualCredit,
  };
}

/** How many steps the rate is above the best one. Without a history, nobody knows how somebody will pay. */
const steps: Record<CreditCode, number> = { ex: 0, gd: 1, fr: 2, nc: 3, bd: 4 };

/**
 * The yearly rate, to a hundredth, at which all payments together are worth the money that the member really receives.
 */
export function aprOf(received: number, payment: number, months: number): number {
  let [low, high] = [0, 100];
  while (high - low > 0.0001) {
    const middle = (low + high) / 2;
    if (levelPayment(received, middle, months) < payment) low = middle;
    else high = middle;
  }
  return Math.round(high * 100) / 100;
}

/** The loan that this lender gives and that is the nearest to the requested one. */
function nearestLoan({ amounts, credit, min_down }: LoanSeed, requested: RequestedLoan): RequestedLoan {
  const [least, most] = amounts;
  const amt = Math.min(most, Math.max(least, requested.amt));
  const distance = (code: CreditCode): number => Math.abs(steps[code] - steps[requested.crd]);
  const [crd = requested.crd] = credit.toSorted((a, b) => distance(a) - distance(b));
  const percent = min_down ?? 0;
  return { ...requested, amt, crd, dp: Math.max(requested.dp, Math.ceil((amt * percent) / (100 - percent))) };
}

function recordOf(seed: LoanSeed, wanted: RequestedLoan): LoanRecord {
  const { offer, fees_added, interest_only } = seed;
  const requested = nearestLoan(seed, wanted);
  const cents = Math.round(requested.amt * 100);
  const usual = seed.rate + seed.step * steps[requested.crd];
  const rate = Math.round((usual + (requested.surcharge ?? 0)) * 100) / 100;
  const percent = (offer.points ?? 0) + (offer.orig_fee ?? 0);
  const fees = Math.round((cents * percent) / 100) / 100 + seed.fee + (offer.app_fee ?? 0) + (offer.cls_fee ?? 0);
  const fee_cents = Math.round(fees * 100);
  const balance = fees_added ? cents + fee_cents : cents;
  const payment = Math.round(interest_only ? (cents * rate) / 1_200 : levelPayment(balance, rate, offer.term));
  return {
    ...offer,
    ...ratingsOf(seed.inst_id),
    loan_amt: requested.amt,
    down_payment: seed.min_down === null ? null : requested.dp,
    rate,
    // By law, the APR of a line of credit doesn't include fees.
    apr: interest_only ? rate : aprOf(balance - fee_cents, payment, offer.term),
    monthlyPayment: payment / 100,
    new_fee: fee_cents / 100,
  };
}

interface ListOptions {
  /** Leaves out lenders whose smallest loan is larger than the requested one. */
  as_wanted?: boolean;
}

function rulesFor(
  page: LoanPageKind,
  request: ProductListRequest,
  requested: RequestedLoan,
  { as_wanted }: ListOptions,
): Rule<LoanSeed>[] {
  const { inst, li, lt, ld, at, fee, term, income, pur, cj, onl } = request;
  const { amt, dp, crd } = requested;
  const use = li ?? (page === 'mrtg-rates' || page === 'car-loans' ? 'p' : undefined);
  const kinds = listOf(lt ?? at);
  const months = listOf(ld ?? term)?.map(Number);
  const without = listOf(fee) ?? [];
  const partners = listOf(cj) ?? [];
  const conditions: Rule<LoanSeed>[] = [
    (loan) => loan.credit.includes(crd),
    ({ amounts: [least, most] }) => amt <= most && (amt >= least || (page === 'personal-loans' && !as_wanted)),
    ({ min_down }) => min_down === null || dp * 100 >= min_down * (amt + dp),
    ({ min_income }) => !income || Number(income) >= min_income,
  ];
  return [
    (loan) => loan.page === page,
    (loan) => loan.use === use,
    // A request for one institution shows all its loans, with the figures of the nearest one that it gives.
    ...(inst ? [] : conditions),
    ({ kind }) => !kinds || kinds.includes(kind),
    ({ offer }) => !months || months.includes(offer.term),
    ({ offer: { app_fee, cls_fee, e_cls_fee } }) =>
      !(without.includes('app') && app_fee) &&
      !(without.includes('cls') && cls_fee) &&
      !(without.includes('ecls') && e_cls_fee),
    ({ not_for }) => !pur || !not_for.includes(pur),
    (loan) => partners.every((partner) => loan.partners.includes(partner)),
    ({ pre_approval }) => onl !== 'y' || pre_approval,
  ];
}

/** The values to sort by, for each sort code. The smallest comes first. */
const orders: Record<string, (loan: LoanRecord) => number> = {
  apr: ({ apr }) => apr,
  pay: ({ monthlyPayment }) => monthlyPayment,
  fee: ({ new_fee }) => new_fee,
  term: ({ term }) => term,
  amt: ({ loan_amt }) => loan_amt,
};

export const isLoanPage = (page: string): page is LoanPageKind => Object.hasOwn(usualLoans, page);

export function loanList(page: LoanPageKind, request: ListRequest, options: ListOptions = {}): ProductList<LoanRecord> {
  const requested = requestedIn(request, page);
  const order = orders[request.srt ?? 'ftr'] ?? (() => 0);
  return listFrom(request, {
    products: loans,
    rules: rulesFor(page, request, requested, options),
    order: (loan) => order(recordOf(loan, requested)),
    recordOf: (loan) => recordOf(loan, requested),
  });
}

/** All loans that somebody could get for exactly this request, with the same figures as in the list. */
export function loansFor(page: LoanPageKind, filters: ProductFilters, surcharge?: number): LoanRecord[] {
  const request = { ...filters, page };
  const requested = { ...requestedIn(request, page), surcharge };
  const rules = rulesFor(page, request, requested, { as_wanted: true });
  return loans.filter((loan) => rules.every((rule) => rule(loan))).map((loan) => recordOf(loan, requested));
}

/** Whether the lender quotes a rate before somebody applies. */
export const hasPreApproval = (id: number): boolean =>
  loans.some(({ offer, pre_approval }) => offer.id === id && pre_approval);

export function loansById(page: LoanPageKind, ids: readonly number[], request: ListRequest): LoanRecord[] {
  const requested = requestedIn(request, page);
  return ids.flatMap((id) => {
    const loan = loans.find(({ offer }) => offer.id === id);
    return loan ? [offerFor(recordOf(loan, requested), loan.inst_id, request.reader)] : [];
  });
}
