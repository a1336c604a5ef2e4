import { Component, input } from '@angular/core';
import type { CanMatchFn, Route, Routes } from '@angular/router';
import type { AnyProfile } from '../../../contract/profiles.ts';
import { NgIvyRouteChild } from '../../shared/page/ng-ivy-route-child';
import { openedProfile, profileId, profileRoutes } from './profile-guard';

type ProfileType = AnyProfile['type'];

const company = () => import('./company-page');
const professional = () => import('./professional-page');

const pages: Record<ProfileType, () => Promise<{ profileModule: Routes }>> = {
  bank: company,
  financial: company,
  attorney: professional,
  financialadvisor: professional,
  insurance: professional,
  mortgagebroker: professional,
  realestateagent: professional,
  author: () => import('./author-page'),
  user: () => import('./member-page'),
};

/** The types of the profiles that were opened. A page whose data can't be loaded again stays open. */
const known = new Map<string, ProfileType>();

const isOfType =
  (type: string): CanMatchFn =>
  async (_route, _segments, { params }) => {
    const address = String(params['address']);
    const profile = await openedProfile(address).catch(() => null);
    if (profile) known.set(address, profile.type);
    return known.get(address) === type;
  };

/** An address without an id can't be a profile, so the service isn't asked. */
const isNobody: CanMatchFn = (_route, _segments, { params }) => !profileId(String(params['address']));

/** An empty page for profiles that fail to load. The frame around it shows the error and a button to try again. */
@Component({ selector: 'no-profile', template: '' })
class NoProfile {
  readonly data = input.required<AnyProfile>();
}

export const RoutePageModule: Routes = [
  {
    path: '',
    canMatch: [isNobody],
    title: 'Page not found',
    loadChildren: NgIvyRouteChild('modules:/Pages/error-pages/not-found-module'),
  },
  ...Object.entries(pages).map(([type, load]): Route => ({
    path: '',
    canMatch: [isOfType(type)],
    loadChildren: async () => (await load()).profileModule,
  })),
  ...profileRoutes(NoProfile),
];
