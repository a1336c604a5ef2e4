/*
 * Serves the index of articles and the lists of a single kind with one page component. The guard
 * looks at the first segment of the address, requests either the landing data or one page of a
 * list, and returns it under a different key for each case. The template then picks its layout by
 * the key that is present.
 */
import { Component } from '@angular/core';
import type { EduLanding, EduListing } from '../../../contract/education.ts';
import { API } from '../../shared/api/api';
import { accepted, DataModule } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { EduIndexSlider } from './edu-index-slider';
import { EduPosts } from './edu-posts';
import { EduTileList } from './edu-tile-list';

/**
 * The guard sets one of the two. The template tests `landing` first.
 */
interface EduStart {
  landing?: EduLanding;
  listing?: EduListing;
}

/** The pages that list one kind of article. */
const kinds = { answers: 'aw', 'latest-reviews': 'reviews', 'latest-studies': 'studies' } as const;

/**
 * Chooses the request by address: "edu" asks for the landing data, and other addresses ask for a
 * list.
 */
class EduGuard extends RouteGuard<EduStart> {
  override readonly access = 'any';

  async onEnter({ segments, query }: Address): Promise<EduStart> {
    const options = { needs_session: false, events: false, retry: 1 };
    if (segments[0] === 'edu') {
      const landing = await DataModule.ResponseAsk('education-landing', () =>
        API.fetchV3({ method: 'GET', action: 'education/landing', ...options }),
      );
      return { landing };
    }
    // "latest-studies" with `page=2` in the query asks for the kind "studies" and page "2";
    // without a page, it is "1". The cast only silences the type check: a segment that isn't a key
    // of `kinds` gives an undefined kind, so a new list needs an entry there as well as a route.
    const data = { kind: kinds[segments[0] as keyof typeof kinds], page: String(query['page'] ?? 1) };
    return { listing: accepted(await API.fetchV3({ method: 'GET', action: 'education/list', data, ...options })) };
  }
}

/** The index of articles: either all kinds, or the newest of one kind with their first lines. */
@Component({
  selector: 'edu-page',
  imports: [EduIndexSlider, EduPosts, EduTileList, pageParts],
  template: `
    @if (data().landing; as lists) {
      <page-head title="Articles & Studies" with_back />
      <div class="qf-main">
        <edu-index-slider class="qf-above" variant="studies" [data]="lists.studies" />
        <edu-tile-list title="Guides" [items]="lists.guides" />
        <edu-tile-list title="Quick Answers" [items]="lists.aw" />
        <edu-index-slider class="qf-above" variant="reviews" [data]="lists.rw" />
        <edu-tile-list title="From Public Bodies" [items]="lists.bp" />
      </div>
    } @else if (data().listing; as listing) {
      <page-head with_back [title]="listing.title" />
      <edu-posts class="qf-main" [listing]="listing" />
    }
  `,
})
export class EduPage extends RoutePage<EduStart> {}

/**
 * Joins the page to its guard. Both must use the same data type, because the page reads what
 * `onEnter` returns.
 */
export const RoutePageModule = pageRoutes(EduPage, EduGuard);
