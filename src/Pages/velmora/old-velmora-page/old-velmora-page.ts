import { Component, DestroyRef, effect, ElementRef, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { pageRoutes } from '../../../shared/page/route-guard';
import { RoutePage } from '../../../shared/page/route-page';
import { NG1DataGuard, type OlderData, PublicDataGuard } from './ng1-data-guard';
import { OlderPlace } from './older-place';

/** What the outlet holds while the older application shows: nothing. Its frame stands beside the outlet, and stays. */
@Component({ selector: 'old-velmora-page', template: '' })
export class OldVelmoraPage extends RoutePage<OlderData> {
  constructor() {
    super();
    const router = inject(Router);
    const { wanted } = inject(OlderPlace);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect(() => wanted.set({ address: router.url, data: this.data() }));
    // A page whose session ended is set aside, and isn't destroyed.
    const moves = router.events.subscribe((event) => {
      if (event instanceof NavigationEnd && !nativeElement.isConnected) wanted.set(null);
    });
    inject(DestroyRef).onDestroy(() => {
      moves.unsubscribe();
      wanted.set(null);
    });
  }
}

export const RoutePageModule = pageRoutes(OldVelmoraPage, NG1DataGuard);
export const PublicPageModule = pageRoutes(OldVelmoraPage, PublicDataGuard);
