import { landingDashboards, landingPages } from '../../contract/settings.ts';
import type { Member } from '../core/state.ts';

/** The address of the page that a member has chosen to start with; undefined if the app chooses it. */
export function landingOf({
  privateInfo: { selectedLandingPage: chosen },
  dashboards,
  signon,
}: Member): string | undefined {
  if (!signon.full || chosen === 'Main') return undefined;
  const own = dashboards.some(({ dashboardName }) => dashboardName === chosen);
  return own ? `/dashboard/${encodeURIComponent(chosen)}` : (landingDashboards[chosen] ?? landingPages[chosen]);
}
