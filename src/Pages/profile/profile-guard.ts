import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { AnyProfile } from '../../../contract/profiles.ts';
import { API } from '../../shared/api/api';
import { ajaxUrl } from '../../shared/core/addresses';
import { pathOf } from '../../shared/core/navigate';
import { accepted } from '../../shared/data/data-module';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';

const address_form = /^\/?profile\/(?:(?:ci|hi|hoi|lbi|bi|li|i|oi|pl|hl|sl|he|cl|ol)\/)?(?:[^/]*-)?0*(m?\d+)i\/?$/;

/** "/profile/harbor-bank-5301i", with or without the name, and in older links with the kind before it. Members have an "m" in theirs. */
export const profileId = (address: string): string => address_form.exec(pathOf(address))?.[1] ?? '';

export const ProfileFetch = async (id: string): Promise<AnyProfile> =>
  accepted(
    await API.fetch({
      url: ajaxUrl(),
      method: 'GET',
      data: { action: 'Profile.Get', id },
      needs_session: false,
      events: false,
      retry: 1,
    }),
  );

let asked: { navigation: number; profile: Promise<AnyProfile> } | undefined;

/** The profile that is being opened. Its type decides which page that is, so it is there before its guard runs. */
export function openedProfile(address: string): Promise<AnyProfile> {
  const id = inject(Router).currentNavigation()?.id ?? -1;
  if (asked?.navigation !== id) asked = { navigation: id, profile: ProfileFetch(profileId(address)) };
  return asked.profile;
}

export class ProfileGuard<T extends AnyProfile> extends RouteGuard<T> {
  override readonly access = 'any';

  onEnter({ url }: Address): Promise<T> {
    return openedProfile(url) as Promise<T>;
  }
}

export const profileRoutes = <T extends AnyProfile>(page: Parameters<typeof pageRoutes<T>>[0]) =>
  pageRoutes<T>(page, ProfileGuard<T>, { failure: 'Oops there was a problem retrieving data' });
