import type { DashboardRecord } from '../../../../../contract/dashboard.ts';
import { API } from '../../../../shared/api/api';
import { DataModule } from '../../../../shared/data/data-module';

/** Loads a dashboard. "main" is the member's main dashboard or, if there is none, the default layout. */
export const DashboardFetch = (name: string): Promise<DashboardRecord> =>
  DataModule.ResponseAsk(`dashboard-${name}`, () =>
    API.fetchV3({
      method: 'GET',
      action: 'widgets/dashboardsettings/:name',
      params: { name },
      retry: 1,
      silent: true,
    }),
  );
