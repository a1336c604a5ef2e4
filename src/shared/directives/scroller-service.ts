import { Service } from '@angular/core';
import { Subject } from 'rxjs';

export interface ScrollRequest {
  target?: Element;
  /** Pixels from the top. It is 0 if there is no target either. */
  position?: number;
  /** Milliseconds; 0 jumps there. */
  timing?: number;
  nozen?: boolean;
  /** Pixels to leave free above the target. */
  offset?: number;
}

/** The app's scroll container. The window itself doesn't scroll. */
@Service()
export class ScrollerService {
  /** The scroll position, at each step. Overlays that scroll on their own announce theirs here too. */
  readonly onScroll = new Subject<number>();

  constructor() {
    const tell = ({ target }: Event): void => {
      if (target === this.element) this.onScroll.next(this.element.scrollTop);
    };
    document.addEventListener('scroll', tell, { capture: true, passive: true });
  }

  get element(): HTMLElement {
    return document.getElementById('scroller') ?? document.documentElement;
  }

  canScroll(can: boolean): void {
    this.element.style.overflow = can ? '' : 'hidden';
  }

  /** Resolves when the target is reached, or when the member scrolls elsewhere meanwhile. */
  async scrollTo({ target, position = 0, timing = 350, nozen = false, offset = 0 }: ScrollRequest): Promise<void> {
    const scroller = this.element;
    const from = scroller.scrollTop;
    // On a phone, this keeps the target below the clock.
    const space = Math.max(offset, Number.parseFloat(getComputedStyle(scroller).scrollPaddingTop) || 0);
    /** Goes a part of the way. What loads meanwhile can move the target. */
    const go = (part: number): void => {
      const top = target
        ? scroller.scrollTop + target.getBoundingClientRect().top - scroller.getBoundingClientRect().top - space
        : position;
      const end = Math.min(Math.max(0, top), scroller.scrollHeight - scroller.clientHeight);
      scroller.scrollTop = from + (end - from) * part;
    };
    if (nozen || timing <= 0 || document.hidden || matchMedia('(prefers-reduced-motion: reduce)').matches) return go(1);
    const stopped = new AbortController();
    for (const sign of ['wheel', 'pointerdown', 'keydown']) {
      scroller.addEventListener(sign, () => stopped.abort(), { passive: true, signal: stopped.signal });
    }
    const start = performance.now();
    while (!stopped.signal.aborted) {
      const now = await new Promise(requestAnimationFrame);
      const part = Math.min(1, Math.max(0, now - start) / timing);
      if (stopped.signal.aborted) return;
      go(1 - (1 - part) ** 3);
      if (part === 1) stopped.abort();
    }
  }
}
