import { DataModule } from '../../../../shared/data/data-module';

// The first script contains only this part, because the app requests the dashboard while it starts.
export { DashboardFetch } from './dashboard-fetch';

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
