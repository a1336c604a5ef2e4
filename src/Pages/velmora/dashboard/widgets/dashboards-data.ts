import type { DashboardRecord } from '../../../../../contract/dashboard.ts';
import { API } from '../../../../shared/api/api';
import { DataModule } from '../../../../shared/data/data-module';

/** "main" is the member's own main dashboard, or else the layout that everybody begins with. */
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

/** The main dashboard is held under two names, so it goes with any other. */
export function ClearDashboards(name = 'all'): void {
  for (const key of Object.keys(DataModule.GetCache()).filter((one) => one.startsWith('response:/dashboard-')))
    if (name === 'all' || key === 'response:/dashboard-main' || key === `response:/dashboard-${name}`)
      DataModule.Remove(key);
}

// What the cards show is worked out from the credit report.
DataModule.On('remove', (key) => key === 'response:/credit-report' && ClearDashboards());
