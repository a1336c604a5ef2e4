import type { LoanRequestRecord, OffersRecord } from '../../../contract/offers.ts';
import { GetOffers } from '../../shared/data/offers-data';
import { GetPrequalOffers, GetSavedRequest, PrequalEligible } from '../../shared/data/prequal-data';
import { ProfileFetch } from '../../shared/data/profile-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { type Address, pageRoutes, redirectTo, RouteGuard } from '../../shared/page/route-guard';
import { hasSession } from '../../shared/session/user-session';
import { plain } from '../../shared/settings/plain';
import { LoanConsent } from './loan-consent';
import { LoanRequest } from './loan-request';
import { type LoansData, LoansForMe } from './loans-for-me';
import { hub_failure } from './tabs';

class LoansGuard extends RouteGuard<LoansData> {
  async onEnter({ query }: Address): Promise<LoansData> {
    const [report, { firstName, email }, offer, search] = await Promise.all([
      TuReportFetch(),
      ProfileFetch(),
      GetOffers(),
      GetPrequalOffers(),
    ]);
    const isUnverified = report.userData.reportStatus === 'UNVERIFIED_EMAIL';
    if (!isUnverified && search.status === 'NONE') {
      if (!GetSavedRequest()) redirectTo('marketplace/loan-request');
      if (await PrequalEligible()) redirectTo('marketplace/loan-consent');
    }
    return {
      firstName: plain(firstName),
      email: plain(email),
      isUnverified,
      offer,
      search,
      start: query['utm_term'] as string | undefined,
    };
  }
}

class RequestGuard extends RouteGuard<OffersRecord | null> {
  override readonly access = 'any';

  /** Partners' general offers are an extra: the form works without them. */
  onEnter(): Promise<OffersRecord | null> {
    return hasSession() ? GetOffers().catch(() => null) : Promise.resolve(null);
  }
}

class ConsentGuard extends RouteGuard<LoanRequestRecord> {
  onEnter(): Promise<LoanRequestRecord> {
    return Promise.resolve(GetSavedRequest() ?? redirectTo('marketplace/loan-request'));
  }
}

export const RoutePageModule = pageRoutes(LoansForMe, LoansGuard, hub_failure);
export const LoanRequestModule = pageRoutes(LoanRequest, RequestGuard);
export const LoanConsentModule = pageRoutes(LoanConsent, ConsentGuard);
