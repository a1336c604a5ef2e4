import { inject, Service } from '@angular/core';
import { BehaviorSubject, debounceTime, fromEvent, map, Subject, Subscription } from 'rxjs';
import { ScrollerService } from '../directives/scroller-service';
import { isServerRender } from '../util/platform';

const pause = 500;

/** Announces when scrolling has stopped, and when the window changes its size. */
@Service()
export class AdPixelViewService {
  /** The scroll position when scrolling has stopped. Both streams exist only while they are used. */
  onScrollEnd?: BehaviorSubject<number | null>;
  onResize?: Subject<void>;

  private readonly _scroller = inject(ScrollerService);
  private _users = 0;
  private _heard?: Subscription;

  AttachEvents(): void {
    this._users += 1;
    if (this._users > 1) return;
    this.onScrollEnd = new BehaviorSubject<number | null>(null);
    this.onResize = new Subject();
    if (isServerRender()) return;
    this._heard = this._scroller.onScroll.pipe(debounceTime(pause)).subscribe(this.onScrollEnd);
    this._heard.add(
      fromEvent(window, 'resize')
        .pipe(map(() => undefined))
        .subscribe(this.onResize),
    );
  }

  /** Ends the streams when their last user leaves. */
  DetachEvents(): void {
    this._users -= 1;
    if (this._users > 0) return;
    this._heard?.unsubscribe();
    this.onScrollEnd?.complete();
    this.onResize?.complete();
    this.onScrollEnd = this.onResize = undefined;
  }
}
