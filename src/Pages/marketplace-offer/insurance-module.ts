import type { QuoteFilters } from '../../../contract/insurance.ts';
import { HttpFailure } from '../../shared/api/api';
import { ProfileFetch } from '../../shared/data/profile-data';
import { GetQuillmark } from '../../shared/data/quillmark-data';
import { TuReportFetch } from '../../shared/data/report-data';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { Insurance } from './insurance';
import { firstFilters } from './insurance-filters';

/** What the service doesn't know of them, members say themselves. */
const orNothing = <T>(asked: Promise<T>): Promise<T | null> =>
  asked.catch((failure: unknown) => {
    if (failure instanceof HttpFailure && failure.type !== 'session') return null;
    throw failure;
  });

class CarInsuranceGuard extends RouteGuard<QuoteFilters> {
  protected readonly kind: 'car' | 'home' = 'car';

  async onEnter(): Promise<QuoteFilters> {
    const [report, profile, quillmark] = await Promise.all([
      orNothing(TuReportFetch()),
      orNothing(ProfileFetch()),
      orNothing(GetQuillmark()),
    ]);
    return firstFilters(this.kind, { report, profile, quillmark });
  }
}

class HomeInsuranceGuard extends CarInsuranceGuard {
  protected override readonly kind = 'home';
}

export const RoutePageModule = pageRoutes(Insurance, CarInsuranceGuard);
export const HomeInsuranceModule = pageRoutes(Insurance, HomeInsuranceGuard);
