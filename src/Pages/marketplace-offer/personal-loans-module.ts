/*
 * Decides which of three loan pages a member may see and gathers their data. LoansGuard sends
 * eligible members who still have to ask lenders to the consent page or the form; the other two
 * guards send ineligible members back to the offers. Because these conditions exclude each other,
 * the redirects don't run in a circle. The code relies on `redirectTo` not returning.
 */
import type { LoanRequestRecord } from '../../../contract/offers.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { GetOffers } from '../../shared/data/offers-data';
import { orNothing } from '../../shared/data/or-nothing';
import { GetPrequalOffers, GetSavedRequest, PrequalEligible, SuggestedAmount } from '../../shared/data/prequal-data';
import { ProfileFetch } from '../../shared/data/profile-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { hasSession } from '../../shared/session/user-session';
import { decrypted } from '../../shared/settings/decrypted';
import { LoanConsent } from './loan-consent';
import { LoanRequest, type LoanRequestData } from './loan-request';
import { type LoansData, LoansForMe } from './loans-for-me';
import { hub_failure } from './tabs';

class LoansGuard extends RouteGuard<LoansData> {
  override readonly own_account_only = true;

  async onEnter({ query }: Address): Promise<LoansData> {
    // All four are required: if one fails, the page gets no data. RequestGuard wraps its requests
    // in `orNothing` instead.
    const [report, { firstName, email }, offer, search] = await Promise.all([
      TuReportFetch(),
      ProfileFetch(),
      GetOffers(),
      GetPrequalOffers(),
    ]);
    const isUnverified = report.userData.reportStatus === 'UNVERIFIED_EMAIL';
    // The page before can suggest another amount than the one for which lenders were asked.
    const amount = Number(query['amt']);
    // Without `amt` the amount is NaN, which isn't above 0, so nothing counts as different. With
    // `amt=5000`, a request for 3000 is different and one for 5000 isn't.
    const isOther = (request?: LoanRequestRecord): boolean => amount > 0 && amount !== request?.idealAmount;
    // Without a credit report, the page says that lenders need one.
    if (!isUnverified && (search.status === 'NONE' || isOther(search.request)) && (await PrequalEligible())) {
      // A saved request for the suggested amount can go straight to consent; otherwise the form
      // opens with the new amount.
      const saved = GetSavedRequest();
      if (saved && !isOther(saved)) redirectTo('marketplace/loan-consent');
      // May be NaN when no amount was given; LoanRequest skips a falsy suggestion.
      SuggestedAmount.keep(amount);
      redirectTo('marketplace/loan-request');
    }
    return {
      firstName: decrypted(firstName),
      email: decrypted(email),
      isUnverified,
      offer,
      search,
      start: query['utm_term'] as string | undefined,
    };
  }
}

class RequestGuard extends RouteGuard<LoanRequestData> {
  override readonly access = 'any';
  override readonly own_account_only = true;

  /** The form works without any of this. */
  async onEnter(): Promise<LoanRequestData> {
    // Visitors have no account to load from, so they start with an empty form.
    if (!hasSession()) return { offer: null, known: {} };
    const [eligible, offer, profile, info, search] = await Promise.all([
      orNothing(PrequalEligible()),
      orNothing(GetOffers()),
      orNothing(ProfileFetch()),
      orNothing(API.fetchV2({ action: 'settings/GetPrivateInfo', events: false }).then(accepted)),
      orNothing(GetPrequalOffers()),
    ]);
    // Compared with false on purpose: if the check yields nothing, the form still opens.
    if (eligible === false) redirectTo('marketplace/loans-for-me');
    // The last request is spread first so that the profile's phone and the private income win over
    // it. An income of 0 is kept, because `??` replaces just null and undefined.
    return {
      offer,
      known: {
        ...search?.request,
        phoneForPrequal: decrypted(profile?.phoneNumber ?? ''),
        annualIncome: info?.income ?? search?.request?.annualIncome,
      },
      offers_count: search?.value?.offerCount,
    };
  }
}

class ConsentGuard extends RouteGuard<LoanRequestRecord> {
  override readonly own_account_only = true;

  async onEnter(): Promise<LoanRequestRecord> {
    // The saved request is looked up first, so eligibility isn't checked when there is nothing to
    // consent to.
    const request = GetSavedRequest() ?? redirectTo('marketplace/loan-request');
    return (await PrequalEligible()) ? request : redirectTo('marketplace/loans-for-me');
  }
}

export const RoutePageModule = pageRoutes(LoansForMe, LoansGuard, hub_failure);
export const LoanRequestModule = pageRoutes(LoanRequest, RequestGuard);
export const LoanConsentModule = pageRoutes(LoanConsent, ConsentGuard);
