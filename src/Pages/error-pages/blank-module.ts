import { Component } from '@angular/core';
import type { Routes } from '@angular/router';

/**
 * An empty page. Navigating through it forces a page to be created again when the member goes from that page to itself.
 */
@Component({ selector: 'blank-page', template: '' })
class BlankPage {}

export const RoutePageModule: Routes = [{ path: '', component: BlankPage }];
