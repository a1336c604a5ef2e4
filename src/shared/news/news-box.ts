import { booleanAttribute, Component, computed, inject, input, linkedSignal, output } from '@angular/core';
import { Router } from '@angular/router';
import more from '@phosphor-icons/core/regular/dots-three.svg';
import play from '@phosphor-icons/core/fill/play-circle-fill.svg';
import share from '@phosphor-icons/core/regular/share-network.svg';
import remove from '@phosphor-icons/core/regular/x.svg';
import type { NewsItemRecord } from '../../../contract/news.ts';
import { change, type Once } from '../change/change';
import { baseUrl } from '../core/addresses';
import { addressOf, navigateTo } from '../core/navigate';
import { LogNews } from '../data/news-data';
import { Popup } from '../directives/popup';
import { pageParts } from '../forms/page-parts';
import { GetYoutubeEmbedUrl, OutsideVideo } from '../outside/video';
import { dialogHost } from '../overlay/modal-dialog';
import { focusInside } from '../page/focus-inside';
import { hasSession } from '../session/user-session';
import { shareLink } from '../share/share-link';
import { DateToText } from '../util/dates';
import { plainText } from '../util/sanitize';
import type { Blocked } from './hidden-news';
import { BlockSource, BlockTag, RemoveNews, ShowPaywallsArticles } from './news-calls';
import { type NewsAction, NewsBoxMoreOptionPopupComponent } from './news-options';

/** Something that the reader has done with a news item, such as hiding it. `send` saves it or undoes it. */
interface NewsChange {
  text: string;
  send: (undo: boolean, once: Once) => Promise<void>;
  /** The item was hidden, so the reader is also offered to block its source. */
  removed?: true;
  /** What was blocked, which also hides other items. */
  blocked?: Blocked;
  /** The previous action, which applies again if this one is undone. */
  before?: NewsChange | null;
}

/** A news item with everything that a reader can do with it. */
@Component({
  selector: 'news-box',
  imports: [OutsideVideo, pageParts],
  templateUrl: 'news-box.html',
  styleUrl: 'news-box.scss',
  host: { role: 'article' },
})
export class NewsBoxComponent {
  readonly item = input.required<NewsItemRecord>();
  readonly show_image = input(true, { alias: 'show-image', transform: booleanAttribute });
  /** Shows a preview picture instead of the video. Otherwise the video plays in place, if that is possible. */
  readonly show_video_thumb = input(true, { alias: 'show-video-thumb', transform: booleanAttribute });
  /** Emits what is blocked because of this item. */
  readonly blocks = output<Blocked | undefined>();
  readonly has_remove_btn = input(false, { alias: 'show-remove-btn', transform: booleanAttribute });

  private readonly _router = inject(Router);
  private readonly _options = new Popup();
  private readonly _dialog = dialogHost();

  protected readonly plainText = plainText;
  protected readonly icons = { more, play, remove, share };
  protected readonly day = computed(() => DateToText(this.item().published, { shortM: true, noCurrentYear: true }));
  protected readonly image = computed(() => {
    const { image, is_video } = this.item();
    return (is_video ? this.show_video_thumb() : this.show_image()) ? image : undefined;
  });

  protected readonly yt_video_url = computed(() => {
    const { url, is_video } = this.item();
    return is_video && !this.show_video_thumb() ? GetYoutubeEmbedUrl(url) : '';
  });

  protected readonly done = linkedSignal<NewsItemRecord, NewsChange | null>({
    source: this.item,
    computation: () => null,
  });
  private readonly _change = change({
    send: ({ step, undo }: { step: NewsChange; undo: boolean }, once) => step.send(undo, once),
    says: () => ['your news feed', 'was changed'],
  });
  protected readonly busy = this._change.busy;
  private readonly _focus = focusInside();

  protected OpenURL(): void {
    void LogNews(this.item(), 'CLICK');
  }

  protected async Share(): Promise<void> {
    const { headline, details_url } = this.item();
    void LogNews(this.item(), 'SHARE');
    const link = (baseUrl() || location.origin) + details_url;
    await shareLink(this._dialog, { title: plainText(headline), link });
  }

  protected async OpenMoreOptions(button: HTMLElement): Promise<void> {
    if (this._options.opened()) return this._options.Close();
    const data = { item: this.item() };
    const options = { data, label: 'More options' };
    const action = (await this._options.Open(button, NewsBoxMoreOptionPopupComponent, options)) as NewsAction | null;
    if (!action) return;
    if (action.type === 'block-author') return this.BlockSource();
    if (action.type === 'block-paywalls')
      return this._Do({
        text: 'Content behind paywalls is now blocked from your feed',
        send: ShowPaywallsArticles,
      });
    const { value: tag } = action;
    return this._Do({
      text: `‘${tag}’ is now blocked from your feed`,
      send: (undo, once) => BlockTag(tag, undo, once),
      blocked: { tag },
    });
  }

  protected Remove(): Promise<void> {
    const item = this.item();
    return this._Do({
      text: 'Removed from your feed',
      send: (undo, once) => RemoveNews(item, undo, once),
      removed: true,
    });
  }

  protected BlockSource(): Promise<void> {
    const { author, source_name } = this.item();
    return this._Do({
      text: `‘${author}’ is now blocked from your feed`,
      send: (undo, once) => BlockSource(source_name, undo, once),
      blocked: { source: source_name },
    });
  }

  protected async Restore(): Promise<void> {
    const done = this.done();
    if (done) await this._Do(done, true);
  }

  private async _Do(step: NewsChange, undo = false): Promise<void> {
    // The link doesn't say that the session has ended: that would return the reader to the page as visitors see it.
    if (!hasSession()) return navigateTo(addressOf`/join/login?nt_redirect_to=${this._router.url}`);
    if (!(await this._change.run({ step, undo }))) return;
    this.done.set(undo ? (step.before ?? null) : { ...step, before: this.done() });
    this.blocks.emit(this.done()?.blocked);
    this._focus('button');
  }
}
