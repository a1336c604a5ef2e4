import EmblaCarousel, { type EmblaCarouselType } from 'embla-carousel';

export interface CarouselOptions {
  /** "loop" starts again after the last slide. The other two stop at the first and the last slide. */
  type?: 'slide' | 'slider' | 'loop';
  perPage?: number;
  /** Each slide is as wide as its content, instead of a fraction of the carousel. */
  autoWidth?: boolean;
  gap?: number;
  focus?: 'start' | 'center';
  /** With "center", the first and the last slide still stay at the edges. */
  contain?: boolean;
  /** With "free", the slides stop where the finger lets go. */
  drag?: boolean | 'free';
  /** After a free drag, the nearest slide still moves into place. */
  snap?: boolean;
  /** In milliseconds. */
  speed?: number;
  start?: number;
}

interface Moved {
  index: number;
}
type Handler = (slide: Moved) => void;

const still = (): boolean => matchMedia('(prefers-reduced-motion: reduce)').matches;

/**
 * Moves the slides of an element. The slides are the children of its first child.
 *
 *     const carousel = new Carousel(element, { perPage: 1, autoWidth: true, drag: 'free', snap: true, speed: 200 });
 *     carousel.on('active', ({ index }) => …).mount();
 *     carousel.go('next');
 */
export class Carousel {
  private _engine: EmblaCarouselType | null = null;
  private readonly _handlers: Record<'active' | 'mounted' | 'updated', Handler[]> = {
    active: [],
    mounted: [],
    updated: [],
  };

  constructor(
    private readonly _element: HTMLElement,
    private readonly _options: CarouselOptions = {},
  ) {}

  /** "active" is called when another slide moves into place, "updated" when slides or sizes change. */
  on(event: 'active' | 'mounted' | 'updated', handle: Handler): this {
    this._handlers[event].push(handle);
    return this;
  }

  mount(): this {
    const {
      type,
      focus,
      contain = focus !== 'center',
      drag = true,
      snap = true,
      speed = 200,
      start = 0,
    } = this._options;
    this._Size();
    this._engine = EmblaCarousel(this._element, {
      loop: type === 'loop',
      align: focus ?? 'start',
      containScroll: contain && 'keepSnaps',
      dragFree: drag === 'free' && !snap,
      skipSnaps: drag === 'free',
      watchDrag: drag !== false,
      duration: speed / 10, // the library's own unit
      startIndex: start,
      // The library itself only follows the Tab key if the focus has moved within 10 ms, which takes a fast phone.
      watchFocus: (_, { target }) => {
        const focused = target as HTMLElement;
        if (focused.matches(':focus-visible')) this._Show((slide) => slide.contains(focused));
        return false;
      },
    });
    this._element.addEventListener('scroll', this._FollowScroll);
    this._engine
      .on('select', () => this._Notify('active'))
      .on('slidesChanged', () => {
        this._Size();
        this._engine?.reInit();
      })
      .on('reInit', () => this._Notify('updated'));
    this._Notify('mounted');
    return this;
  }

  get index(): number {
    return this._engine?.selectedScrollSnap() ?? 0;
  }

  get length(): number {
    return this._engine?.slideNodes().length ?? 0;
  }

  /** Whether the carousel is at its start or end, with nothing before or after. A loop never is. */
  get ends(): { start: boolean; end: boolean } {
    const { type, perPage = 1 } = this._options;
    if (type === 'loop') return { start: false, end: false };
    return { start: this.index === 0, end: this.index + (this._options.autoWidth ? 1 : perPage) >= this.length };
  }

  go(to: 'next' | 'prev' | number): void {
    if (to === 'next') this._engine?.scrollNext(still());
    else if (to === 'prev') this._engine?.scrollPrev(still());
    else this._engine?.scrollTo(to, still());
  }

  destroy(): void {
    this._element.removeEventListener('scroll', this._FollowScroll);
    this._engine?.destroy();
    this._engine = null;
  }

  /** Screen readers scroll to what they read. The slides move there instead, so that the arrows know the place. */
  private readonly _FollowScroll = (): void => {
    if (!this._element.scrollLeft) return;
    const view = this._element.getBoundingClientRect();
    this._Show((slide) => {
      const { left } = slide.getBoundingClientRect();
      return left > view.left - 1 && left < view.right - 1;
    });
  };

  private _Show(isWanted: (slide: HTMLElement) => boolean): void {
    const slide = this._engine?.slideNodes().findIndex(isWanted) ?? -1;
    this._element.scrollLeft = 0;
    if (slide >= 0) this._engine?.scrollTo(slide, true);
  }

  private _Notify(event: 'active' | 'mounted' | 'updated'): void {
    for (const handle of this._handlers[event]) handle({ index: this.index });
  }

  private _Size(): void {
    const { type, perPage = 1, gap = 0, autoWidth } = this._options;
    const track = this._element.firstElementChild as HTMLElement | null;
    if (!track) return;
    track.style.display = 'flex';
    const width = autoWidth ? 'auto' : `calc((100% - ${gap * (perPage - 1)}px) / ${perPage})`;
    for (const slide of track.children as HTMLCollectionOf<HTMLElement>) {
      slide.style.flex = `0 0 ${width}`;
      slide.style.minWidth = '0';
      slide.style.marginRight = slide.nextElementSibling || type === 'loop' ? `${gap}px` : '0';
    }
  }
}
