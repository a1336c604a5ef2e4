import type { DashboardRecord } from '../../../../contract/dashboard.ts';
import { HttpFailure } from '../../../shared/api/api';
import { type Address, redirectTo, RouteGuard } from '../../../shared/page/route-guard';
import { DashboardFetch } from './widgets/dashboards-data';
import { comesWithPage, loadCard } from './widgets/registry';

/** Loads the list of cards, and the code of those that appear together with the page. */
export class DashboardGuard extends RouteGuard<DashboardRecord> {
  override readonly access: 'full' | 'enhanced' = 'full';

  async onEnter({ params }: Address): Promise<DashboardRecord> {
    const name = this._Name(params);
    try {
      const record = await DashboardFetch(name);
      // If this fails, the error appears when the card is rendered.
      await Promise.allSettled(record.widgets.filter(comesWithPage).map(({ type }) => loadCard(type)));
      return record;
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
