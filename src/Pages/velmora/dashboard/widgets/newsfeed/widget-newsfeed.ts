import { Component, computed } from '@angular/core';
import play from '@phosphor-icons/core/fill/play-circle-fill.svg';
import type { NewsItemRecord } from '../../../../../../contract/news.ts';
import { LogNews } from '../../../../../shared/data/news-data';
import { pageParts } from '../../../../../shared/forms/page-parts';
import { DateToText } from '../../../../../shared/util/dates';
import { WidgetCard } from '../parts/widget-card';
import { WidgetBase } from '../widget-base';

/** The latest items in the member's news feed. */
@Component({
  selector: 'widget-newsfeed',
  imports: [pageParts, WidgetCard],
  template: `
    <widget-card [widget]="this">
      <p class="qf-support qf-muted" subtitle>
        @if (last_updated(); as time) {
          {{ time }} •
        }
        <button class="qf-link" type="button" (click)="Refresh()">refresh</button>
      </p>
      @for (item of values()?.items; track item.url_sha1) {
        <a target="_blank" rel="noopener" [href]="item.url" (click)="Open(item)">
          <span class="text">
            <span class="qf-name" [cleanHTML]="item.headline"></span>
            <span class="qf-support qf-muted">{{ item.author }}</span>
          </span>
          @if (item.image_url) {
            <span class="thumb">
              <img alt="" [src]="item.image_url" />
              @if (item.is_video) {
                <qf-icon [src]="play" />
              }
            </span>
          }
        </a>
      } @empty {
        <p class="qf-muted">There is nothing new for you.</p>
      }
      <button class="qf-link more" type="button" (click)="_Open('news')">Show all</button>
    </widget-card>
  `,
  styles: `
    p {
      margin: 2px 0 0;
    }
    .qf-link::first-letter {
      text-transform: none;
    }
    a {
      display: flex;
      align-items: center;
      gap: 12px;
      min-height: 60px;
      padding: 12px 0;
      border-bottom: 1px solid var(--qf-line);
      color: inherit;
      text-decoration: none;
    }
    .text {
      flex: 1;
      display: grid;
      min-width: 0;
    }
    .thumb {
      position: relative;
      flex: none;
    }
    img {
      display: block;
      width: 84px;
      height: 56px;
      border-radius: var(--qf-r-tile);
      object-fit: cover;
    }
    qf-icon {
      position: absolute;
      inset: 0;
      margin: auto;
      color: #fff;
    }
    .more {
      margin-top: 12px;
    }
  `,
})
export class WidgetNewsfeed extends WidgetBase<'#NEWSFEED_USER_NEWS'> {
  protected readonly play = play;
  protected readonly last_updated = computed(() =>
    DateToText(this.values()?.updated, { shortM: true, noCurrentYear: true, withTime: true }),
  );

  protected Open(item: Pick<NewsItemRecord, 'url_sha1'>): void {
    void LogNews(item, 'CLICK');
  }

  protected Refresh(): void {
    void this._GetData();
  }
}
