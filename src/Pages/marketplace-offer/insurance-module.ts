import type { QuoteFilters } from '../../../contract/insurance.ts';
import { queryOf } from '../../shared/insurance/quote-rules';
import { orNothing } from '../../shared/data/or-nothing';
import { ProfileFetch } from '../../shared/data/profile-data';
import { GetQuillmark } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { Insurance } from './insurance';
import { firstFilters } from './insurance-filters';
import { hub_failure } from './tabs';

class CarInsuranceGuard extends RouteGuard<QuoteFilters> {
  protected readonly kind: 'car' | 'home' = 'car';

  /** Members can still fill in whatever couldn't be loaded. */
  async onEnter({ query }: Address): Promise<QuoteFilters> {
    // The page has written its filters into the address. Links to this page have at most a type.
    if (query['type'] && Object.keys(queryOf(query)).length > 1) return queryOf(query);
    const [report, profile, quillmark] = await Promise.all([
      orNothing(TuReportFetch()),
      orNothing(ProfileFetch()),
      orNothing(GetQuillmark()),
    ]);
    // A link to renters insurance is followed even if we think that the member owns a home.
    const kind = this.kind === 'home' && query['type'] === 'renter' ? 'renter' : this.kind;
    return firstFilters(kind, { report, profile, quillmark });
  }
}

class HomeInsuranceGuard extends CarInsuranceGuard {
  protected override readonly kind = 'home';
}

export const RoutePageModule = pageRoutes(Insurance, CarInsuranceGuard, hub_failure);
export const HomeInsuranceModule = pageRoutes(Insurance, HomeInsuranceGuard, hub_failure);
