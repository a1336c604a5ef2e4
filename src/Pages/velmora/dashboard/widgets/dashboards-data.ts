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

/** Clears a dashboard. The main dashboard is stored under two names, so it is always cleared as well. */
export function ClearDashboards(name = 'all'): void {
  for (const key of Object.keys(DataModule.GetCache()).filter((cache_key) =>
    cache_key.startsWith('response:/dashboard-'),
  ))
    if (name === 'all' || key === 'response:/dashboard-main' || key === `response:/dashboard-${name}`)
      DataModule.Remove(key);
}

// The values on the cards are based on the credit report.
DataModule.On('remove', (key) => key === 'response:/credit-report' && ClearDashboards());
