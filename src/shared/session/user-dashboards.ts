/*
 * Keeps the dashboard names inside the stored sign-on record. A change builds a new array from the
 * current names, stores it with setUserDetails and then emits the refresh event with the complete
 * list.
 */
import { events } from '../core/events';
import { getSignOn, setUserDetails } from './user-session';

function setDashboards(names: string[]): void {
  setUserDetails({ userDashboards: names });
  events.emit('$user:dashboard-refresh', names, true);
}
const dashboards = (): string[] => getSignOn()?.userDashboards ?? [];

export const addUserDashboard = (name: string): void => setDashboards([...dashboards(), name]);
export const deleteUserDashboard = (name: string): void =>
  setDashboards(dashboards().filter((dashboard) => dashboard !== name));

export function updateUserDashboard(old_name: string, name: string): void {
  if (old_name === name) return;
  const names = dashboards();
  // An unknown old name isn't refused: the new one is appended.
  setDashboards(
    names.includes(old_name) ? names.map((dashboard) => (dashboard === old_name ? name : dashboard)) : [...names, name],
  );
}
