import { inject } from '@angular/core';
import { Router } from '@angular/router';
import type { Answer } from '../../../contract/calls.ts';
import type { AnyProfile, ProfileQuery } from '../../../contract/profiles.ts';
import { baseUrl } from '../../shared/core/addresses';
import { pathOf } from '../../shared/core/navigate';
import { accepted } from '../../shared/data/data-module';
import { HttpFailure } from '../../shared/http/failure';
import { $http } from '../../shared/http/http-module';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { uniqid } from '../../shared/util/uniqid';

const address_form = /^\/?profile\/(?:(?:ci|hi|hoi|lbi|bi|li|i|oi|pl|hl|sl|he|cl|ol)\/)?(?:[^/]*-)?0*(m?\d+)i\/?$/;

/**
 * The id in an address such as "/profile/harbor-bank-5301i". The name is optional, older links have the kind of profile
 * before it, and members' ids begin with "m".
 */
export const profileId = (address: string): string => address_form.exec(pathOf(address))?.[1] ?? '';

async function ask(address: string, data: object): Promise<AnyProfile> {
  const url = baseUrl() + address;
  const profile = accepted(await $http<Answer<AnyProfile>>({ url, method: 'GET', data, events: false, retry: 1 }));
  // Unknown addresses are answered with an HTML page instead of data.
  if (!profile.type) throw new HttpFailure(404);
  return profile;
}

/**
 * Loads a profile from a prepared file. If there is none, the service generates the data. Only the service can find
 * single questions and reviews.
 */
export async function ProfileFetch(id: string, query: ProfileQuery = {}): Promise<AnyProfile> {
  const path = `/profile/${encodeURIComponent(id)}i`;
  const make = (): Promise<AnyProfile> => ask('/mobile-data', { ...query, urijs: path });
  if (query.question_id || query.answer_id || query.review) return make();
  const page = query.p && Object.keys(query).length === 1 ? `-p${encodeURIComponent(query.p)}` : '';
  return ask(`/d2${path}/data${page}.json`, { stamp: uniqid() }).catch(make);
}

let opened: { navigation: number; profile: Promise<AnyProfile> } | undefined;

/**
 * Loads the profile during navigation. Its type decides which page opens, so it is needed before that page's guard
 * runs.
 */
export function openedProfile(address: string): Promise<AnyProfile> {
  const { id = -1, extractedUrl } = inject(Router).currentNavigation() ?? {};
  if (opened?.navigation !== id)
    opened = { navigation: id, profile: ProfileFetch(profileId(address), extractedUrl?.queryParams) };
  return opened.profile;
}

export class ProfileGuard<T extends AnyProfile> extends RouteGuard<T> {
  override readonly access = 'any';

  onEnter({ url }: Address): Promise<T> {
    return openedProfile(url) as Promise<T>;
  }
}

export const profileRoutes = <T extends AnyProfile>(page: Parameters<typeof pageRoutes<T>>[0]) =>
  pageRoutes<T>(page, ProfileGuard<T>, { failure: 'Oops there was a problem retrieving data' });
