import { carMileages, carValues, type LoanOffer, type OffersRecord } from '../../../contract/offers.ts';
import type { BureauReport, TradelineRecord, TradelineUserData } from '../../../contract/report.ts';
import { rateText } from '../../shared/credit/rate-rules';
import { roundTo } from '../../shared/util/numbers';
import { balanceOf, nameOf, paymentOf } from '../../shared/money/account';

/** Offers with the same term. */
export interface OfferGroup {
  months: number;
  theadline: string;
  offers: LoanOffer[];
  /** The number of offers that the page shows before this group. */
  before: number;
  /** The group can be read without a tap. */
  expanded: boolean;
}

export interface CarLoan {
  id: string;
  headname: string;
  icon: string;
  payment: number | null;
  /** The rate that the member entered. */
  apr: number | null;
  /** That rate or our estimate, and the intro rate while it lasts; empty if nothing is known. */
  rate: string;
  balance: number;
  /** The known details of the car, as labels. */
  vehicle: string[];
  hascarvalues: boolean;
  offersGroup: OfferGroup[];
}

const headname = (name: string): string => `My ${name}${/car loan$/i.test(name) ? '' : ' Car Loan'}`;

/** The rate that the member entered. Rates above 50% must be mistakes, so our estimate is used instead. */
export function rateOf({ interestRate, estimatedInterestRate }: TradelineUserData): {
  apr: number | null;
  estimated: boolean;
} {
  if (typeof interestRate === 'number' && interestRate <= 50) return { apr: interestRate, estimated: false };
  const apr = typeof estimatedInterestRate === 'number' ? roundTo(estimatedInterestRate, 2) : null;
  return { apr, estimated: apr !== null };
}

export const vehicleOf = ({ carYear, carMileage, carEstimatedValue }: TradelineUserData): string[] =>
  [carYear && String(carYear), carMileages[carMileage ?? 0], carValues[carEstimatedValue ?? 0]].flatMap(
    (label) => label || [],
  );

/** Groups offers by term, the longest first. */
function grouped(offers: readonly LoanOffer[], before: number): OfferGroup[] {
  const terms = [...new Set(offers.map(({ termLength }) => termLength))].sort((a, b) => b - a);
  let count = before;
  return terms.map((months) => {
    const group = {
      months,
      theadline: `${months} month refinance offers`,
      offers: offers.filter(({ termLength }) => termLength === months),
      before: count,
      expanded: months === terms[0],
    };
    count += group.offers.length;
    return group;
  });
}

function carLoan(record: TradelineRecord, offers: readonly LoanOffer[], before: number): CarLoan {
  const facts = record.tradeLineUserData;
  const { apr, estimated } = rateOf(facts);
  return {
    id: record.tradeLineLogicalId,
    headname: headname(nameOf(record)),
    icon: record.creditorSubInfoIcon ?? '',
    payment: paymentOf(record) / 100 || null,
    apr: estimated ? null : apr,
    rate: rateText(facts, { apr, estimated }),
    balance: balanceOf(record) / 100,
    vehicle: vehicleOf(facts),
    hascarvalues: Boolean(facts.carYear && facts.carMileage && facts.carEstimatedValue),
    offersGroup: grouped(offers, before),
  };
}

/** The member's open car loans with and without refinancing offers, and general offers for any car. */
export function PageDataSet(
  { accounts }: BureauReport,
  { carLoansEd }: Pick<OffersRecord, 'carLoansEd'>,
): { carLoansAcc: CarLoan[]; others: CarLoan[]; offersGeneral: OfferGroup[] } {
  const open = accounts.tradelines.opened.auto ?? [];
  let before = 0;
  const carLoansAcc = open.flatMap((record) => {
    const offers = carLoansEd[record.tradeLineLogicalId] ?? [];
    before += offers.length;
    return offers.length ? carLoan(record, offers, before - offers.length) : [];
  });
  const others = open.flatMap((record) =>
    carLoansEd[record.tradeLineLogicalId]?.length || !balanceOf(record) ? [] : carLoan(record, [], 0),
  );
  const ids = open.map(({ tradeLineLogicalId }) => tradeLineLogicalId);
  const general = Object.entries(carLoansEd).flatMap(([id, offers]) => (ids.includes(id) ? [] : offers));
  return { carLoansAcc, others, offersGeneral: grouped(general, before) };
}
