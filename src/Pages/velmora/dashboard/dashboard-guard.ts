import type { DashboardRecord } from '../../../../contract/dashboard.ts';
import { HttpFailure } from '../../../shared/api/api';
import { type Address, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { DashboardFetch } from './widgets/dashboards-data';

/** Only loads the list of cards, so that the first card appears as soon as possible. */
export class DashboardGuard extends RouteGuard<DashboardRecord> {
  override readonly access: 'full' | 'enhanced' = 'full';

  async onEnter({ params }: Address): Promise<DashboardRecord> {
    const name = this._Name(params);
    try {
      return await DashboardFetch(name);
    } catch (failure) {
      // The dashboard was renamed or deleted, so its old address leads to the main one.
      if (failure instanceof HttpFailure && failure.message === 'not found' && name !== 'main') redirectTo('dashboard');
      throw failure;
    }
  }

  protected _Name(params: Address['params']): string {
    return params['name'] ?? 'main';
  }
}
