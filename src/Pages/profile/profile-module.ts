import { Component, input } from '@angular/core';
import type { CanMatchFn, Route, Routes } from '@angular/router';
import type { AnyProfile } from '../../../contract/profiles.ts';
import { NgIvyRouteChild } from '../../shared/page/ng-ivy-route-child';
import { openedProfile, profileRoutes } from './profile-guard';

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
  () =>
    openedProfile().then(
      (profile) => profile.type === type,
      () => false,
    );

/** For profiles that can't be had: the frame around it says so, and tries again. */
@Component({ selector: 'no-profile', template: '' })
class NoProfile {
  readonly data = input.required<AnyProfile>();
}

export const RoutePageModule: Routes = [
  ...types.map((type): Route => ({
    path: '',
    canMatch: [isOfType(type)],
    loadChildren: NgIvyRouteChild(`modules:/Pages/profile/profile-${type}-module`, 'profileModule'),
  })),
  ...profileRoutes(NoProfile),
];
