import { Component, DestroyRef, effect, inject } from '@angular/core';
import { ActivatedRoute, Router, RouterOutlet } from '@angular/router';
import { pageParts } from '../../../shared/forms/page-parts';
import { FailureBlock } from '../../../shared/page/failure-block';
import { PageFrame } from '../../../shared/page/page-frame';
import { pageRoutes } from '../../../shared/page/route-guard';
import { RoutePage } from '../../../shared/page/route-page';
import { NG1DataGuard, type OlderData, PublicDataGuard } from './ng1-data-guard';
import { OlderPlace } from './older-place';

/**
 * Empty while the older application is visible. The application's frame is next to the outlet, because it has to stay
 * when the page is destroyed.
 */
@Component({
  selector: 'old-velmora-page',
  imports: [FailureBlock, pageParts],
  template: `
    @if (place.failed()) {
      <page-head with_back [title]="title" />
      <failure-block text="This page couldn't be loaded" reason="Check your connection and try again." />
    }
  `,
})
export class OldVelmoraPage extends RoutePage<OlderData> {
  protected readonly place = inject(OlderPlace);
  protected readonly title = inject(ActivatedRoute).snapshot.title ?? '';

  constructor() {
    super();
    const router = inject(Router);
    const { page, set_aside } = this.place;
    effect(() => page.set({ address: router.url, data: this.data() }));
    // When a session ends, its page is detached instead of destroyed.
    const frame = inject(PageFrame);
    const moves = inject(RouterOutlet).detachEvents.subscribe((left) => {
      if (left !== frame) return;
      set_aside.next();
      page.set(null);
    });
    inject(DestroyRef).onDestroy(() => {
      moves.unsubscribe();
      page.set(null);
    });
  }
}

export const RoutePageModule = pageRoutes(OldVelmoraPage, NG1DataGuard);
export const PublicPageModule = pageRoutes(OldVelmoraPage, PublicDataGuard);
