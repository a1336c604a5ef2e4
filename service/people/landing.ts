import { landingDashboards, landingPages } from '../../contract/settings.ts';
import type { Member } from '../state.ts';
import { hasFeature } from '../figures/plan.ts';

/**
 * The address of the page that a member has chosen to start with; undefined if the app chooses it. The choice is kept
 * while the member's plan doesn't include it.
 */
export function landingOf(member: Member): string | undefined {
  const { privateInfo, dashboards, signon } = member;
  const { selectedLandingPage: chosen } = privateInfo;
  if (!signon.full || chosen === 'Main' || !hasFeature(member, 'landing-page')) return undefined;
  const own = dashboards.some(({ dashboardName }) => dashboardName === chosen);
  return own ? `/dashboard/${encodeURIComponent(chosen)}` : (landingDashboards[chosen] ?? landingPages[chosen]);
}
