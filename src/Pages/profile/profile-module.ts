import { Component, input } from '@angular/core';
import type { CanMatchFn, Route, Routes } from '@angular/router';
import type { AnyProfile } from '../../../contract/profiles.ts';
import { NgIvyRouteChild } from '../../shared/page/ng-ivy-route-child';
import { openedProfile, profileId, profileRoutes } from './profile-guard';

const types: AnyProfile['type'][] = [
  'bank',
  'financial',
  'attorney',
  'financialadvisor',
  'insurance',
  'mortgagebroker',
  'realestateagent',
  'author',
  'user',
];

const isOfType =
  (type: AnyProfile['type']): CanMatchFn =>
  (_route, _segments, { params }) =>
    openedProfile(String(params['address'])).then(
      (profile) => profile.type === type,
      () => false,
    );

/** Such an address never was a profile's: nobody is asked for it. */
const isNobody: CanMatchFn = (_route, _segments, { params }) => !profileId(String(params['address']));

/** For profiles that can't be had: the frame around it says so, and tries again. */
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
  ...types.map((type): Route => ({
    path: '',
    canMatch: [isOfType(type)],
    loadChildren: NgIvyRouteChild(`modules:/Pages/profile/profile-${type}-module`, 'profileModule'),
  })),
  ...profileRoutes(NoProfile),
];
