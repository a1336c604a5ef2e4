/*
 * Answers the calls about car loans, insurance and personal loans. Car offers are worked out per
 * open car loan and keyed by its trade line id, and the details of a car are stored on the loan
 * itself. A personal loan search takes two steps: one call checks and stores the request on the
 * member, and a later one asks nextAnswer for the result.
 */
import { carMileages, carValues, loanRange, type OffersRecord } from '../../contract/offers.ts';
import { costOf } from '../accounts/debts.ts';
import { carLoanOffers } from '../offers/car-loans.ts';
import { dayFromNow, now } from '../core/clock.ts';
import { refuse } from '../core/errors.ts';
import { setOwnsHome } from '../figures/household.ts';
import { lenderRatings, nextAnswer, partnerLoans } from '../offers/personal-loans.ts';
import { on } from '../calls/registry.ts';
import type { Member } from '../state.ts';

const openCarLoans = ({ report }: Member) => report.accounts.tradelines.opened.auto ?? [];

on('get-offers', 'viewer', ({ member }): OffersRecord => {
  const loans = openCarLoans(member);
  // The two maps can have different keys: loans without offers are missing from carLoansEd, and
  // loans whose cost has no end are missing from carLoansLeft.
  const for_loans = loans.map((loan) => [loan.tradeLineLogicalId, carLoanOffers(member, loan)] as const);
  const costs = loans.map((loan) => [loan.tradeLineLogicalId, costOf(member, loan)] as const);
  return {
    carLoansEd: Object.fromEntries(for_loans.filter(([, offers]) => offers.length)),
    carLoansLeft: Object.fromEntries(costs.flatMap(([id, { ends, total }]) => (ends ? [[id, total]] : []))),
    personalLoansEd: member.signon.full ? partnerLoans(member) : [],
    ratings: lenderRatings(),
  };
});

on(
  'get-rate-id',
  'editor',
  ({ member, data: { rateId, tradeLineLogicalId, vehicleYear, vehicleMileage, vehicleValue } }) => {
    const loan = openCarLoans(member).find((account) => account.tradeLineLogicalId === tradeLineLogicalId);
    if (!loan) return refuse('This account is no longer in your report.');
    // Next year's models are already on sale, so during 2026 the years 1900 to 2027 are accepted.
    const newest = now().getFullYear() + 1;
    if (!(vehicleYear >= 1900 && vehicleYear <= newest) || !carMileages[vehicleMileage] || !carValues[vehicleValue])
      refuse('Please tell us about your car.');
    // The details are stored before the offers are worked out again, so that carLoanOffers gets
    // the loan with the car just described.
    Object.assign(loan.tradeLineUserData, {
      carYear: vehicleYear,
      carMileage: vehicleMileage,
      carEstimatedValue: vehicleValue,
    });
    // The dash keeps similar ids apart: offer "12" matches "12-7" but not "123-7". The rate id
    // returned belongs to the new offer and may differ from the one sent. It is empty if that
    // offer no longer exists.
    const offer = carLoanOffers(member, loan).find(({ offerId }) => rateId.startsWith(`${offerId}-`));
    return { rateId: offer?.rateId ?? '' };
  },
);

on('POST offers/no-insurance', 'editor', ({ member, data: { type } }) => {
  // The answers are "I don't have a car", "I rent my home" and "I own my home".
  if (type === 'car') {
    const vehicles = member.money.assets.filter(({ kind }) => kind === 'vehicle');
    // Stores the ids of the present vehicles, so one that is added later isn't covered by this
    // answer.
    member.uninsured = vehicles.map(({ id }) => id);
  } else setOwnsHome(member, type === 'renter');
});

on('get-prequal-eligibility', 'viewer', ({ member }) => ({ eligible: member.signon.full }));

on('start-prequal-search', 'owner', ({ member, data: { consent, ...request } }) => {
  if (!consent) refuse('User has not consent');
  if (!member.signon.full) refuse('Lenders need your credit report.');
  const [least, most] = loanRange;
  const { idealAmount = 0, annualIncome } = request;
  // Both ends of the range are allowed, and a missing amount counts as 0. An income of 0 is
  // accepted, but a missing one is not.
  if (!(idealAmount >= least && idealAmount <= most) || annualIncome === undefined || annualIncome < 0)
    refuse('Please complete your request.');
  // Replaces an earlier search, so its count of answers starts again at 0.
  member.loanSearch = { request, day: dayFromNow(0), answered: 0 };
});

on('get-prequal-offers', 'viewer', ({ member }) => nextAnswer(member));
