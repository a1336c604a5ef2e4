/*
 * Lists the news about a security and adds a page whenever the end of the list scrolls into view.
 * It starts from the page that the route guard loaded, or loads the first one itself if that
 * failed. LoadMoreNews is the single way to more items: the observer, the effect for a missing
 * first page and the Retry button all lead there, and loading keeps them from overlapping.
 */
import {
  Component,
  effect,
  ElementRef,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import type { NewsItemRecord } from '../../../contract/news.ts';
import { captureMessage } from '../../shared/core/report';
import { IntersectObserver } from '../../shared/directives/intersect-observer';
import { ScrollerService } from '../../shared/directives/scroller-service';
import { HttpFailure } from '../../shared/http/failure';
import { hiddenNews } from '../../shared/news/hidden-news';
import { NewsBoxComponent } from '../../shared/news/news-box';
import { askNews, type NewsPage } from './stock-data';

/**
 * Used only while the list is empty. Later pages aren't retried automatically.
 */
const retries = 5;

/** News about a security. Scrolling down loads more. */
@Component({
  selector: 'stock-news',
  imports: [NewsBoxComponent],
  template: `
    <div class="qf-card-head"><h2>News</h2></div>
    @for (item of hidden.WithoutHidden(shown().latestNews); track item.url_sha1) {
      <news-box [item]="item" (blocks)="HideSource(item, $event?.source)" />
    }
    @if (loading()) {
      <div role="status" aria-label="Loading news">
        @for (line of [1, 2]; track line) {
          <span class="qf-skeleton"></span>
        }
      </div>
    } @else if (failed()) {
      <p role="alert">
        The news couldn't be loaded.
        <button class="qf-link" type="button" (click)="LoadMoreNews()">Retry</button>
      </p>
    } @else if (!shown().latestNews.length) {
      <p class="qf-muted">There is no news about {{ symbol() }} yet.</p>
    }
    <div #end class="end"></div>
  `,
  styleUrl: 'stock-news.scss',
  host: { class: 'qf-card qf-rows', role: 'region', 'aria-label': 'News' },
})
export class StockNews {
  readonly symbol = input.required<string>();
  /** The news that was loaded with the page; null if that failed. */
  readonly first = input.required<NewsPage | null>();

  /**
   * Starts again from first whenever that input changes. For a failed first page hasMore must be
   * true, or the observer would never be set up.
   */
  protected readonly shown = linkedSignal((): NewsPage => this.first() ?? { latestNews: [], hasMore: true });
  protected readonly hidden = hiddenNews(this.first);
  protected readonly loading = signal(false);
  protected readonly failed = signal(false);

  private readonly _end = viewChild.required<ElementRef<HTMLElement>>('end');
  private readonly _observer = new IntersectObserver(inject(ScrollerService));

  constructor() {
    effect((ended) => {
      // After a failure, nothing is observed until Retry clears failed. Otherwise a visible end of
      // the list would repeat the failing request again and again.
      if (!this.shown().hasMore || this.failed()) return;
      // A new observer is needed after each page: if the end is still in view, the old one wouldn't report it again.
      const seen = this._observer.Observe(this._end().nativeElement).subscribe(() => void this.LoadMoreNews());
      ended(() => seen.unsubscribe());
    });
    effect(() => {
      // LoadMoreNews reads loading before its first await. If that were tracked, the end of each
      // request would run this effect again and start another one for as long as first is null.
      if (!this.first()) untracked(() => void this.LoadMoreNews());
    });
  }

  /** Blocked topics don't matter here: whoever opens the page wants to read about this security. */
  protected HideSource(item: NewsItemRecord, source?: string): void {
    this.hidden.Hide(item, source ? { source } : {});
  }

  protected async LoadMoreNews(): Promise<void> {
    if (this.loading()) return;
    const symbol = this.symbol();
    // This is the list before hidden items are filtered out, so hiding the last item doesn't
    // change where the next page begins.
    const { latestNews: known } = this.shown();
    this.loading.set(true);
    this.failed.set(false);
    try {
      // The hash of the last known item marks where to go on. With an empty list, after is
      // undefined and up to 5 retries are allowed.
      const { latestNews, hasMore } = await askNews(symbol, known.at(-1)?.url_sha1, known.length ? 0 : retries);
      // An answer that arrives after the symbol has changed is dropped, so that it can't mix with
      // the news of another security.
      if (symbol === this.symbol()) this.shown.set({ latestNews: [...known, ...latestNews], hasMore });
    } catch (failure) {
      // Other errors aren't failed requests, so they are passed on instead of being shown as one.
      // The finally block still ends the loading state.
      if (!(failure instanceof HttpFailure)) throw failure;
      this.failed.set(true);
      const { status, type } = failure;
      if (!known.length) captureMessage(`Failed to fetch news for stock: ${symbol}`, { extra: { status, type } });
    } finally {
      this.loading.set(false);
    }
  }
}
