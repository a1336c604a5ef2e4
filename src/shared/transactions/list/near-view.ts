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
import { afterPaint } from '../../util/when-quiet';

/** How many pixels outside the screen count as near. A quick swipe can't get further before the next frame. */
const reach = 2000;

/** One observer for all blocks of a list. */
@Injectable()
export class NearObserver {
  private readonly _listeners = new Map<Element, (entry: IntersectionObserverEntry) => void>();
  private readonly _observer = new IntersectionObserver(
    (entries) => entries.forEach((entry) => this._listeners.get(entry.target)?.(entry)),
    { root: inject(ScrollerService).element, rootMargin: `${reach}px 0px` },
  );

  /** The first rows are painted before anything is observed. */
  private readonly _painted = afterPaint();

  constructor() {
    inject(DestroyRef).onDestroy(() => this._observer.disconnect());
  }

  Watch(element: Element, listener: (entry: IntersectionObserverEntry) => void): () => void {
    this._listeners.set(element, listener);
    void this._painted.then(() => {
      if (this._listeners.has(element)) this._observer.observe(element);
    });
    return () => {
      this._listeners.delete(element);
      this._observer.unobserve(element);
    };
  }
}

/** Whether a row of a list is open for editing. */
export const isRowOpen = (): boolean => document.querySelector('[near-keep]') !== null;

/** Knows whether its block is near the screen, and how high it was when it was last rendered. */
@Directive({ selector: '[near-view]', exportAs: 'nearView' })
export class NearView {
  /** The first block counts as near from the start, so that it is part of the first frame. */
  readonly first = input(false, { alias: 'near-view', transform: booleanAttribute });
  readonly near = linkedSignal<boolean, boolean>({
    source: this.first,
    // A new first block doesn't hide the one that was first.
    computation: (first, before) => first || (before?.value ?? false),
  });
  readonly height = signal<number | null>(null);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const observer = inject(NearObserver);
    const destroy = inject(DestroyRef);
    afterNextRender(() => {
      const leave = observer.Watch(element, ({ isIntersecting, boundingClientRect }) => {
        // Don't remove a block that has the focus or an open form.
        if (!isIntersecting && element.querySelector(':focus, [near-keep]')) return;
        if (!isIntersecting && this.near()) this.height.set(boundingClientRect.height);
        this.near.set(isIntersecting);
      });
      destroy.onDestroy(leave);
    });
  }
}
