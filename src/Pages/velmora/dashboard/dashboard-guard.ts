import type { DashboardRecord } from '../../../../contract/dashboard.ts';
import { HttpFailure } from '../../../shared/api/api';
import { type Address, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { DashboardFetch } from './widgets/dashboards-data';

/** The record alone: the first card waits for nothing else. */
export class DashboardGuard extends RouteGuard<DashboardRecord> {
  override readonly access: 'full' | 'enhanced' = 'full';

  async onEnter({ params }: Address): Promise<DashboardRecord> {
    const name = this._Name(params);
    try {
      return await DashboardFetch(name);
    } catch (failure) {
      // A dashboard that was renamed or deleted: its old address leads to the main one.
      if (failure instanceof HttpFailure && failure.message === 'not found' && name !== 'main') redirectTo('dashboard');
      throw failure;
    }
  }

  protected _Name(params: Address['params']): string {
    return params['name'] ?? 'main';
  }
}
