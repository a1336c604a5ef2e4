/*
 * Loads the report, the profile and the offers before the car loans page opens, and hands them
 * over with the email address decrypted.
 */
import { GetOffers } from '../../shared/data/offers-data';
import { ProfileFetch } from '../../shared/data/profile-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { decrypted } from '../../shared/settings/decrypted';
import { type CarLoansData, CarsForMe } from './cars-for-me';
import { hub_failure } from './tabs';

class CarLoansGuard extends RouteGuard<CarLoansData> {
  async onEnter(): Promise<CarLoansData> {
    // The three calls run side by side. If one rejects, onEnter rejects too, and the page gets no
    // partial data.
    const [report, { email }, offer] = await Promise.all([TuReportFetch(), ProfileFetch(), GetOffers()]);
    return { report, offer, email: decrypted(email) };
  }
}

export const RoutePageModule = pageRoutes(CarsForMe, CarLoansGuard, hub_failure);
