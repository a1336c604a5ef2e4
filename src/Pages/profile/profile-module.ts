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
  ...types.map((type): Route => ({
    path: '',
    canMatch: [isOfType(type)],
    loadChildren: NgIvyRouteChild(`modules:/Pages/profile/profile-${type}-module`, 'profileModule'),
  })),
  ...profileRoutes(NoProfile),
];
