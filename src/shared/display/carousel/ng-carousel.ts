/*
 * Connects the `Carousel` class to Angular. After rendering, an effect mounts a carousel on the
 * view element, and its events copy the position, ends and slide count into signals that the
 * arrows and dots read. Clicks go the other way, through `Go` to the carousel, and come back as an
 * "active" event. When an input that the effect reads changes, the old carousel is destroyed and
 * another one is mounted.
 */
import {
  afterRenderEffect,
  booleanAttribute,
  Component,
  computed,
  ElementRef,
  input,
  output,
  signal,
  untracked,
  viewChild,
} from '@angular/core';
import left from '@phosphor-icons/core/regular/caret-left.svg';
import right from '@phosphor-icons/core/regular/caret-right.svg';
import { Icon } from '../icon';
import { Carousel, type CarouselOptions } from './carousel';

/**
 * A carousel. Its content are the slides.
 *
 *     <ng-carousel aria-label="Experts" arrows dots [items-total]="experts.length" [carousel-options]="{ type: 'slider' }">
 */
@Component({
  selector: 'ng-carousel, ng-glide',
  exportAs: 'ngCarousel',
  imports: [Icon],
  template: `
    <div #view class="view" [class.moves]="enabled()">
      <div><ng-content /></div>
    </div>
    @if (enabled() && total() > 1 && (arrows() || dots())) {
      <div class="controls">
        @if (arrows()) {
          <button class="qf-icon-btn" type="button" aria-label="Previous" [hidden]="ends().start" (click)="Go('prev')">
            <qf-icon [src]="left" />
          </button>
        }
        @if (dots()) {
          <div class="dots">
            @for (place of places(); track place) {
              <button
                class="dot"
                type="button"
                [attr.aria-label]="'Slide ' + (place + 1) + ' of ' + total()"
                [attr.aria-current]="place === index()"
                (click)="Go(place)"
              ></button>
            }
          </div>
        }
        @if (arrows()) {
          <button class="qf-icon-btn next" type="button" aria-label="Next" [hidden]="ends().end" (click)="Go('next')">
            <qf-icon [src]="right" />
          </button>
        }
      </div>
    }
  `,
  styleUrl: 'ng-carousel.scss',
  host: { role: 'group', 'aria-roledescription': 'carousel' },
})
export class NGCarousel {
  /**
   * Compared by identity: a new object rebuilds the carousel even if its values are the same.
   * Ignored while `glide_options` is set.
   */
  readonly options = input<CarouselOptions>({}, { alias: 'carousel-options' });
  readonly arrows = input(false, { transform: booleanAttribute });
  readonly dots = input(false, { transform: booleanAttribute });
  /**
   * Replaces the counted slides for the dots and their labels, but not for `ends`, which uses the
   * carousel's own count.
   */
  readonly items_total = input<number>(undefined, { alias: 'items-total' });
  /** If false, the slides are next to each other and scroll. */
  readonly enabled = input(true, { transform: booleanAttribute });
  /** Emits the index of the new slide. */
  readonly afterSlide = output<number>();

  // The older pages use these names.
  readonly glide_options = input<CarouselOptions | undefined>(undefined, { alias: 'glide-options' });
  readonly afterGlide = output<number>();

  private readonly _view = viewChild.required<ElementRef<HTMLElement>>('view');
  /**
   * May still hold a destroyed carousel after `enabled` turns false. Its engine is null then, so
   * `Go` does nothing.
   */
  private _carousel: Carousel | null = null;
  private readonly _slide_count = signal(0);
  protected readonly index = signal(0);
  protected readonly ends = signal({ start: true, end: false });
  protected readonly total = computed(() => this.items_total() ?? this._slide_count());
  /**
   * Counts from zero: a total of 4 gives 0 to 3, and the dot labelled "Slide 3 of 4" calls
   * `Go(2)`.
   */
  protected readonly places = computed(() => Array.from({ length: this.total() }, (_, place) => place));
  protected readonly left = left;
  protected readonly right = right;

  constructor() {
    afterRenderEffect((onCleanup) => {
      if (!this.enabled()) return;
      const carousel = new Carousel(this._view().nativeElement, this.glide_options() ?? this.options());
      // The carousel's getters aren't signals, so the template only notices a change through these
      // copies.
      const follow = (): void => {
        this.index.set(carousel.index);
        // With 5 slides and `perPage` 2, `end` turns true at index 3, because 3 + 2 >= 5, and
        // "Next" is hidden.
        this.ends.set(carousel.ends);
        this._slide_count.set(carousel.length);
      };
      // Handlers must be added before `mount`, which calls the "mounted" ones before it returns.
      carousel
        .on('mounted', follow)
        .on('updated', follow)
        .on('active', ({ index }) => {
          // Comes first, so that the signals are up to date when the outputs' listeners run.
          follow();
          this.afterSlide.emit(index);
          this.afterGlide.emit(index);
        });
      // Keeps signals that are read while mounting from becoming reasons to run the effect again.
      untracked(() => carousel.mount());
      this._carousel = carousel;
      onCleanup(() => carousel.destroy());
    });
  }

  Go(to: 'next' | 'prev' | number): void {
    this._carousel?.go(to);
  }
}

export { NGCarousel as NGGlide };
