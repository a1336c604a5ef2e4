/*
 * Shows the news feed, with a personal list beside the latest news if there is one, and loads more
 * on request. `feed` serves both the guard, for the first items, and `LoadMore`, for those that
 * follow. The page keeps the growing list in `_latest` and `_more`, which start over whenever the
 * route's data is replaced. Hidden items are filtered out last, in `news`, so the lists underneath
 * stay as the server sent them.
 */
import { Component, computed, inject, linkedSignal, signal } from '@angular/core';
import type { NewsItemRecord } from '../../../contract/news.ts';
import { API, HttpFailure } from '../../shared/api/api';
import { revision } from '../../shared/core/revision';
import { accepted } from '../../shared/data/data-module';
import { pageParts } from '../../shared/forms/page-parts';
import { Toast } from '../../shared/overlay/toast';
import { CurrentPage } from '../../shared/page/current-page';
import { pageRoutes, RouteGuard } from '../../shared/page/route-guard';
import { RoutePage } from '../../shared/page/route-page';
import { hasSession } from '../../shared/session/user-session';
import { isNativeApp } from '../../shared/util/platform';
import { hiddenNews } from '../../shared/news/hidden-news';
import { NewsBoxComponent } from '../../shared/news/news-box';
import { NewsLogin } from './news-login';

interface Feed {
  latestNews: NewsItemRecord[];
  hasMore: boolean;
  /** Only for members. */
  forYou?: NewsItemRecord[];
  /** The `revision` under which it was requested. */
  as_of: string;
}

/**
 * `after` is the `url_sha1` of the last item that the page has. Without it, the feed starts at the
 * beginning. Visitors get a call of their own that needs no session.
 */
async function feed(after?: string): Promise<Feed> {
  // Read before the request is sent. If something changes while it is under way, the feed keeps
  // the older revision and `ChangeTab` renews it. Read afterwards, the change would go unnoticed.
  const as_of = revision();
  const options = { method: 'POST', data: { after } } as const;
  const answer = accepted(
    hasSession()
      ? await API.fetchV3({ action: 'newsfeed/RetrieveLatestNews', ...options })
      : await API.fetchV3({ action: 'newsfeed/LoggedOutRetrieveLatestNews', needs_session: false, ...options }),
  );
  return { ...answer, as_of };
}

class NewsDataGuard extends RouteGuard<Feed> {
  /**
   * Visitors may read the news as well, and `feed` picks the right call for them.
   */
  override readonly access = 'any';
  onEnter = (): Promise<Feed> => feed();
}

@Component({
  selector: 'news-page',
  imports: [NewsBoxComponent, NewsLogin, pageParts],
  template: `
    <page-head title="News" with_back />
    <nav class="qf-above qf-chips" aria-label="Feeds">
      @if (has_for_you()) {
        @for (tab of tabs; track tab.key) {
          <button
            class="qf-chip"
            type="button"
            [class.on]="selected_tab() === tab.key"
            [attr.aria-pressed]="selected_tab() === tab.key"
            (click)="ChangeTab(tab.key)"
          >
            {{ tab.name }}
          </button>
        }
      }
      <a class="qf-chip" routerLink="/news/settings">Customize</a>
    </nav>
    <div class="qf-main narrow">
      <news-login />
      @if (news().length) {
        <div class="qf-card list">
          @for (item of news(); track item.url_sha1) {
            <news-box
              [item]="item"
              [show-image]="false"
              [show-video-thumb]="is_native"
              [show-remove-btn]="!has_for_you() || selected_tab() === 'for-you'"
              (blocks)="hidden.Hide(item, $event)"
            />
          }
        </div>
      } @else {
        <div class="qf-state">
          <qf-plume kind="begin" />
          <h2>Nothing to show</h2>
          <p>Unblock a source or a topic to see more.</p>
          <a class="qf-button" routerLink="/news/settings">Customize</a>
        </div>
      }
      @if (has_more()) {
        <button class="qf-link more" type="button" [busy]="loading_more()" (click)="LoadMore()">Show More</button>
      }
    </div>
  `,
  styles: `
    a.qf-chip {
      text-decoration: none;
    }
    .list {
      padding: 0;
    }
    news-box + news-box {
      border-top: 1px solid var(--qf-line);
    }
    .more {
      justify-self: center;
    }
  `,
})
export class NewsPage extends RoutePage<Feed> {
  private readonly _toast = inject(Toast);
  private readonly _page = inject(CurrentPage);

  protected readonly tabs = [
    { key: 'for-you', name: 'For You' },
    { key: 'latest', name: 'Latest' },
  ] as const;
  protected readonly is_native = isNativeApp();
  /**
   * A missing list and an empty one both count as none, and the tabs disappear.
   */
  protected readonly has_for_you = computed(() => Boolean(this.data().forYou?.length));
  protected readonly selected_tab = signal<'for-you' | 'latest'>('for-you');
  /**
   * Linked rather than computed, because `LoadMore` appends to it. New data sets it back to the
   * first items.
   */
  private readonly _latest = linkedSignal(() => this.data().latestNews);
  private readonly _more = linkedSignal(() => this.data().hasMore);
  /**
   * `selected_tab` starts as `for-you` even for readers who have no such list, so both conditions
   * are needed. Without the first, they would see an empty page.
   */
  private readonly _is_personal = computed(() => this.has_for_you() && this.selected_tab() === 'for-you');
  protected readonly hidden = hiddenNews(this.data);
  protected readonly news = computed(() =>
    this.hidden.WithoutHidden(this._is_personal() ? (this.data().forYou ?? []) : this._latest()),
  );
  /**
   * Only the latest news can be continued. The personal list comes in one piece.
   */
  protected readonly has_more = computed(() => !this._is_personal() && this._more());
  protected readonly loading_more = signal(false);

  protected ChangeTab(tab: 'for-you' | 'latest'): void {
    // The other list appears at once from the data at hand, and a renewal may replace it
    // afterwards.
    this.selected_tab.set(tab);
    // What was removed or blocked in one list must be gone from the other, too.
    if (this.data().as_of !== revision()) void this._page.Renew();
  }

  protected async LoadMore(): Promise<void> {
    // A second tap would ask for the same items again and append them twice.
    if (this.loading_more()) return;
    this.loading_more.set(true);
    // Kept so that the check after the request can tell whether the data was replaced meanwhile.
    const data = this.data();
    try {
      // The position comes from `_latest` and not from `news`, so it stays right when the last
      // item is hidden. An empty list gives undefined and so asks for the beginning.
      const { latestNews, hasMore } = await feed(this._latest().at(-1)?.url_sha1);
      // The feed was reloaded in the meantime, so these items don't belong to the end of the list anymore.
      if (data !== this.data()) return;
      this._latest.update((items) => [...items, ...latestNews]);
      this._more.set(hasMore);
    } catch (failure) {
      // A failed request becomes a toast and the list stays as it was, so the button can be tried
      // again. Other errors are passed on.
      if (!(failure instanceof HttpFailure)) throw failure;
      void this._toast.Show(failure.message);
    } finally {
      // Also runs after the early return above, which would otherwise leave the button busy.
      this.loading_more.set(false);
    }
  }
}

export const RoutePageModule = pageRoutes(NewsPage, NewsDataGuard);
