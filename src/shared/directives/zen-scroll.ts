import {
  afterNextRender,
  booleanAttribute,
  DestroyRef,
  Directive,
  effect,
  ElementRef,
  inject,
  Injector,
  input,
  numberAttribute,
  output,
} from '@angular/core';
import { ScrollerService } from './scroller-service';

/** Scrolls the element into view each time `scroll-to` becomes true. */
@Directive({ selector: '[scroll-to]' })
export class ZenScroll {
  readonly scroll_to = input(false, { alias: 'scroll-to', transform: booleanAttribute });
  /** Pixels to leave free above the element. */
  readonly scrolloffset = input(0, { transform: numberAttribute });
  readonly zenspeed = input(350, { transform: numberAttribute });
  /** The selector of a different scroll container. */
  readonly scroll_parent = input<string | null>(null, { alias: 'scroll-parent' });
  readonly smooth = input(true, { alias: 'zen-smooth', transform: booleanAttribute });
  /** The element's position in its scroll container, once it has scrolled there. */
  readonly scrolled = output<number>();

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly _scroller = inject(ScrollerService);
  private readonly _destroyed = inject(DestroyRef);

  constructor() {
    const injector = inject(Injector);
    effect(() => {
      // The same change may also add content that makes room for the element, so wait until the page is updated.
      if (this.scroll_to()) afterNextRender(() => void this._Scroll(), { injector });
    });
  }

  private async _Scroll(): Promise<void> {
    const offset = this.scrolloffset();
    const area = this.scroll_parent();
    if (area && document.querySelector(area)) {
      if (offset) this._host.style.scrollMarginTop = `${offset}px`;
      const still = !this.smooth() || matchMedia('(prefers-reduced-motion: reduce)').matches;
      this._host.scrollIntoView({ block: 'start', behavior: still ? 'auto' : 'smooth' });
    } else {
      await this._scroller.scrollTo({ target: this._host, timing: this.zenspeed(), nozen: !this.smooth(), offset });
    }
    if (!this._destroyed.destroyed) this.scrolled.emit(this._host.offsetTop - offset);
  }
}
