import {
  afterNextRender,
  booleanAttribute,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  Injectable,
  input,
  linkedSignal,
  signal,
} from '@angular/core';
import { ScrollerService } from '../../directives/scroller-service';

/** How far beyond the screen, in pixels, counts as near: a flick of the finger gets no further before the next frame. */
const reach = 2000;

/** One observer for all stretches of a list. */
@Injectable()
export class NearObserver {
  private readonly _heard = new Map<Element, (entry: IntersectionObserverEntry) => void>();
  private readonly _observer = new IntersectionObserver(
    (entries) => entries.forEach((entry) => this._heard.get(entry.target)?.(entry)),
    { root: inject(ScrollerService).element, rootMargin: `${reach}px 0px` },
  );

  constructor() {
    inject(DestroyRef).onDestroy(() => this._observer.disconnect());
  }

  Watch(element: Element, hear: (entry: IntersectionObserverEntry) => void): () => void {
    this._heard.set(element, hear);
    this._observer.observe(element);
    return () => {
      this._heard.delete(element);
      this._observer.unobserve(element);
    };
  }
}

/** Knows whether its element is near the screen, and how high it was when it last left. */
@Directive({ selector: '[near-view]', exportAs: 'nearView' })
export class NearView {
  /** Near from the start: the first stretch shows without a frame in between. */
  readonly first = input(false, { alias: 'near-view', transform: booleanAttribute });
  readonly near = linkedSignal(() => this.first());
  readonly height = signal<number | null>(null);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const observer = inject(NearObserver);
    const destroy = inject(DestroyRef);
    afterNextRender(() => {
      const leave = observer.Watch(element, ({ isIntersecting, boundingClientRect }) => {
        // Who is on one of its rows stays there, and so does what was typed.
        if (!isIntersecting && element.querySelector(':focus, [near-keep]')) return;
        if (!isIntersecting && this.near()) this.height.set(boundingClientRect.height);
        this.near.set(isIntersecting);
      });
      destroy.onDestroy(leave);
    });
  }
}
