import { Component } from '@angular/core';
import type { Routes } from '@angular/router';

/** A page that is left and entered at once is built anew: some pass through here for that. */
@Component({ selector: 'blank-page', template: '' })
class BlankPage {}

export const RoutePageModule: Routes = [{ path: '', component: BlankPage }];
