/*
 * Shows one news item, found by the id in the address, together with a link to the full article.
 * `NewsItemGuard` fetches the item before the page opens, and the page reads it through `data()`.
 * Visitors without a session can open it, too, and `news-login` then asks them to sign in.
 */
import { Component } from '@angular/core';
import type { NewsItemRecord } from '../../../contract/news.ts';
import { API } from '../../shared/api/api';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { type Address, pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { NewsBoxComponent } from '../../shared/news/news-box';
import { NewsLogin } from './news-login';

class NewsItemGuard extends RouteGuard<NewsItemRecord> {
  /**
   * This opens the page to visitors, and `needs_session: false` below does the same for the call.
   * One without the other wouldn't be enough.
   */
  override readonly access = 'any';

  async onEnter({ params }: Address): Promise<NewsItemRecord> {
    // The `id` in the address is the item's `url_sha1`.
    const data = { urlSha1: String(params['id']) };
    const options = { method: 'POST', needs_session: false } as const;
    // The answer wraps the item. It is unwrapped here because the template uses `data()` as the
    // item itself.
    return accepted(await API.fetchV3({ action: 'newsfeed/RetrieveNewsItem', data, ...options })).item;
  }
}

/** A single news item, for people with whom it was shared. */
@Component({
  selector: 'news-details-page',
  imports: [NewsBoxComponent, NewsLogin, pageParts],
  template: `
    <page-head with_back back_to="/news" [title]="data().author" />
    <div class="qf-main narrow">
      <news-login />
      <div class="qf-card">
        <news-box [item]="data()" [show-image]="false" />
      </div>
      <a class="qf-button" target="_blank" rel="noopener" [href]="data().url">Read the Article</a>
    </div>
  `,
  styles: `
    .qf-card {
      padding: 0;
    }
  `,
})
export class NewsDetailsPage extends RoutePage<NewsItemRecord> {}

export const RoutePageModule = pageRoutes(NewsDetailsPage, NewsItemGuard);
