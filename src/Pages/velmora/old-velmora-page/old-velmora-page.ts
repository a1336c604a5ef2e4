import { Component, DestroyRef, effect, inject } from '@angular/core';
import { Router } from '@angular/router';
import { pageRoutes } from '../../../shared/page/route-guard';
import { VelmoraPage } from '../../../shared/page/route-page';
import { NG1DataGuard, type OlderData } from './ng1-data-guard';
import { OlderPlace } from './older-place';

/** What the outlet holds while the older application shows: nothing. Its frame stands beside the outlet, and stays. */
@Component({ selector: 'old-velmora-page', template: '' })
export class OldVelmoraPage extends VelmoraPage<OlderData> {
  constructor() {
    super();
    const router = inject(Router);
    const { wanted } = inject(OlderPlace);
    effect(() => wanted.set({ address: router.url, data: this.data() }));
    inject(DestroyRef).onDestroy(() => wanted.set(null));
  }
}

export const RoutePageModule = pageRoutes(OldVelmoraPage, NG1DataGuard);
