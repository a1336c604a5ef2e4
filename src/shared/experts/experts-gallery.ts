import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  numberAttribute,
  output,
  signal,
} from '@angular/core';
import back from '@phosphor-icons/core/regular/arrow-left.svg';
import type { ExpertEntry } from '../../../contract/experts.ts';
import { ngFocus } from '../directives/focus';
import { ScrollerService } from '../directives/scroller-service';
import { TouchGestures } from '../directives/touch-gestures';
import { Avatar } from '../display/avatar';
import { pageParts } from '../forms/page-parts';

/** The experts who answered questions on a page's subject. A tap on a name shows their answers. */
@Component({
  selector: 'experts-gallery, [experts-gallery]',
  imports: [Avatar, ngFocus, pageParts, TouchGestures],
  templateUrl: 'experts-gallery.html',
  styleUrl: 'experts-gallery.scss',
})
export class ExpertsGalleryComponent {
  readonly data = input.required<readonly ExpertEntry[]>();
  readonly header_text = input('', { alias: 'header-text' });
  readonly back_bt_text = input('All Experts', { alias: 'back-bt-text' });
  readonly more_btn_txt = input('See More Experts');
  readonly max_experts = input(6, { alias: 'max-experts', transform: numberAttribute });
  /** Pixels to leave free above the gallery when the page scrolls to it. */
  readonly scroll_offset = input(0, { alias: 'scroll-offset', transform: numberAttribute });
  readonly no_scroll = input(false, { alias: 'no-scroll-all', transform: booleanAttribute });
  /** The expert to show first. */
  readonly hashtag = input<string | null>();

  /** The tag of the chosen expert; empty for all of them. */
  readonly changedExpert = output<string>();

  protected readonly back = back;
  protected readonly show_all = signal(false);
  private readonly _tag = linkedSignal(() => this.hashtag() ?? '');
  protected readonly expert = computed(() => this.data().find(({ HASHTAG }) => HASHTAG === this._tag()));
  protected readonly experts = computed(() =>
    this.show_all() ? this.data() : this.data().slice(0, this.max_experts()),
  );
  /** Focuses the heading after a change of expert, so that screen readers announce it. */
  protected readonly head_focus = signal(false);

  private readonly _scroller = inject(ScrollerService);

  protected gotToOne(hashtag: string, place: Element): void {
    this._tag.set(hashtag);
    this.head_focus.set(true);
    this.changedExpert.emit(hashtag);
    if (!this.no_scroll()) void this._scroller.scrollTo({ target: place, offset: this.scroll_offset() });
  }

  protected showMoreExperts(): void {
    this.show_all.set(true);
  }
}
