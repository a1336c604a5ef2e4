/*
 * Shares one browser observer among many subscribers, kept in a set for each element. An element
 * is dropped when its last subscriber leaves.
 */
import { Observable, type Subscriber } from 'rxjs';
import type { ScrollerService } from './scroller-service';

/** Announces when at least `fraction` of an element becomes visible in the app's scroll container. */
export class IntersectObserver {
  private readonly _watched = new Map<Element, Set<Subscriber<IntersectionObserverEntry>>>();
  private readonly _observer: IntersectionObserver;

  constructor(scroller: ScrollerService, fraction = 0) {
    const tell = (entries: IntersectionObserverEntry[]): void => {
      for (const entry of entries) {
        // With a `fraction` of 0, the ratio alone would also accept an element that has just left
        // the view.
        const seen = entry.isIntersecting && entry.intersectionRatio >= fraction;
        if (seen) this._watched.get(entry.target)?.forEach((subscriber) => subscriber.next(entry));
      }
    };
    // The container is looked up only once, so it must already be on the page.
    this._observer = new IntersectionObserver(tell, { root: scroller.element, threshold: fraction });
  }

  Observe(element: Element): Observable<IntersectionObserverEntry> {
    return new Observable((subscriber) => {
      const all = this._watched.get(element) ?? new Set();
      this._watched.set(element, all.add(subscriber));
      this._observer.observe(element);
      return () => {
        if (all.delete(subscriber) && !all.size) this.Unobserve(element);
      };
    });
  }

  Unobserve(element: Element): void {
    this._observer.unobserve(element);
    const all = this._watched.get(element);
    // Removed before the subscribers complete: their teardown can call this method again, which
    // then finds no set and stops.
    this._watched.delete(element);
    all?.forEach((subscriber) => subscriber.complete());
  }
}
