/*
 * Shows the about page and exports its routes. `AboutPage` takes the experts from the page's data
 * and turns them into plain values for the template, with an empty list while `pagedata` or its
 * list is missing. The leaders and slider settings are constants, and three signals hold what the
 * visitor has opened or moved.
 */
import { Component, computed, signal } from '@angular/core';
import type { AboutData } from '../../../contract/about.ts';
import { addressKind } from '../../shared/core/address-kind';
import { TouchGestures } from '../../shared/directives/touch-gestures';
import { Avatar } from '../../shared/display/avatar';
import { NGCarousel } from '../../shared/display/carousel/ng-carousel';
import { pageParts } from '../../shared/forms/page-parts';
import { PageDataGuard } from '../../shared/page/page-data-guard';
import { pageRoutes } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { StoreButtons } from '../../shared/share/store-buttons';
import { plainText } from '../../shared/util/sanitize';

/**
 * Adds nothing to the inherited loading; it only fixes the data type, which must match the one
 * that `AboutPage` reads.
 */
export class DataGuard extends PageDataGuard<AboutData> {}

/** Introduces the company. Only the list of experts comes from the service. */
@Component({
  selector: 'about-page',
  imports: [Avatar, NGCarousel, pageParts, StoreButtons, TouchGestures],
  templateUrl: 'about-page.html',
  styleUrl: 'about-page.scss',
})
export class AboutPage extends RoutePage<AboutData> {
  /**
   * `as const` keeps `type` as the literal 'slider' instead of any string.
   */
  protected readonly glide = { type: 'slider', perPage: 1, gap: 12 } as const;
  /**
   * Part of the code, so a change needs a new build. Unlike the experts' texts, these don't pass
   * through `plainText`.
   */
  protected readonly leaders = [
    {
      name: 'Amara Lindholm',
      role: 'Chief Executive',
      about: 'Began Quillfin at a kitchen table, with a shoebox of receipts.',
    },
    {
      name: 'Rafael Iversen',
      role: 'Chief Technology Officer',
      about: 'Thinks that the best screen is the one you can close again.',
    },
    {
      name: 'June Abernathy',
      role: 'Head of Member Support',
      about: 'Answers ten letters a day herself, and reads many more.',
    },
    { name: 'Tomas Okafor', role: 'Head of Security', about: 'Has broken into banks for a living, by invitation.' },
  ];

  /**
   * Experts' texts arrive HTML-encoded and may contain markup. Their names become links only if the app has pages for
   * them.
   */
  protected readonly experts = computed(() =>
    (this.data().pagedata?.editors_data ?? []).map((expert) => ({
      name: plainText(expert.name),
      title: plainText(expert.title),
      bio: plainText(expert.bio),
      avatar: expert.noavatar ? '' : (expert.avatar ?? ''),
      profile_url: addressKind(expert.profile_url) === 'page' ? expert.profile_url : null,
    })),
  );

  protected readonly expanded_description = signal(false);
  protected readonly expanded_leadership = signal(false);
  /**
   * Goes from false to true once; nothing in this class sets it back.
   */
  protected readonly slide_moved = signal(false);

  /**
   * Works as a toggle: a second call closes the description again.
   */
  protected expandDescription(): void {
    this.expanded_description.update((open) => !open);
  }

  protected expandLeadership(): void {
    this.expanded_leadership.update((open) => !open);
  }

  protected afterGlideMoved(): void {
    this.slide_moved.set(true);
  }
}

/**
 * Must stay below both classes, because they are read as soon as the module loads.
 */
export const RoutePageModule = pageRoutes(AboutPage, DataGuard);
