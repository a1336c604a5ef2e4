import { Component, DestroyRef, effect, ElementRef, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { pageRoutes } from '../../../shared/page/route-guard';
import { RoutePage } from '../../../shared/page/route-page';
import { NG1DataGuard, type OlderData, PublicDataGuard } from './ng1-data-guard';
import { OlderPlace } from './older-place';

/**
 * An empty page for the outlet while the older application is visible. The application's frame is next to the outlet,
 * because it has to stay when the page is destroyed.
 */
@Component({ selector: 'old-velmora-page', template: '' })
export class OldVelmoraPage extends RoutePage<OlderData> {
  constructor() {
    super();
    const router = inject(Router);
    const { page } = inject(OlderPlace);
    const { nativeElement } = inject<ElementRef<HTMLElement>>(ElementRef);
    effect(() => page.set({ address: router.url, data: this.data() }));
    // When a session ends, its page is detached instead of destroyed.
    const moves = router.events.subscribe((event) => {
      if (event instanceof NavigationEnd && !nativeElement.isConnected) page.set(null);
    });
    inject(DestroyRef).onDestroy(() => {
      moves.unsubscribe();
      page.set(null);
    });
  }
}

export const RoutePageModule = pageRoutes(OldVelmoraPage, NG1DataGuard);
export const PublicPageModule = pageRoutes(OldVelmoraPage, PublicDataGuard);
