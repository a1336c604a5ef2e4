/*
 * Loads the profile and the notification settings for the pages about sign-ins, and sends members
 * whose profile has no security center to the login settings. Another guard can extend it and add
 * its own data to the result.
 */
import type { Profile } from '../../../../contract/profile.ts';
import type { NotificationSettings } from '../../../../contract/settings.ts';
import { API } from '../../../shared/api/api';
import { accepted } from '../../../shared/data/data-module';
import { ProfileFetch } from '../../../shared/data/profile-data';
import { redirectTo, RouteGuard } from '../../../shared/page/route-guard';

export interface Security {
  profile: Profile;
  notifications: NotificationSettings;
}

/** The guard of the pages about sign-ins, which not every member has. */
export class SecurityGuard extends RouteGuard<Security> {
  override readonly own_account_only = true;

  async onEnter(): Promise<Security> {
    // Both requests start at once. If either of them fails, the whole load fails, as neither is
    // caught here.
    const [profile, notifications] = await Promise.all([
      ProfileFetch(),
      API.fetch({ data: { action: 'get-user-notifications' }, retry: 1, silent: true }).then(accepted),
    ]);
    if (!profile.hasSecurityCenter) redirectTo('settings/login');
    return { profile, notifications };
  }
}
