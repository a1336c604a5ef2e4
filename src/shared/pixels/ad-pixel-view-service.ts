import { Service } from '@angular/core';
import { BehaviorSubject, Subject } from 'rxjs';
import { isServerRender } from '../util/platform';

const pause = 500;

/** Tells when scrolling has come to rest, and when the window has another size. */
@Service()
export class AdPixelViewService {
  /** The position of what was scrolled. Both exist while somebody listens. */
  onScrollEnd?: BehaviorSubject<number | null>;
  onResize?: Subject<void>;

  private _users = 0;
  private _timer?: ReturnType<typeof setTimeout>;

  AttachEvents(): void {
    this._users += 1;
    if (this._users > 1) return;
    this.onScrollEnd = new BehaviorSubject<number | null>(null);
    this.onResize = new Subject();
    if (isServerRender()) return;
    // Dialogs scroll too, and these events don't bubble.
    document.addEventListener('scroll', this._OnScroll, { capture: true, passive: true });
    addEventListener('resize', this._OnResize);
  }

  /** The last one who leaves ends the streams. */
  DetachEvents(): void {
    this._users -= 1;
    if (this._users > 0) return;
    clearTimeout(this._timer);
    document.removeEventListener('scroll', this._OnScroll, { capture: true });
    removeEventListener('resize', this._OnResize);
    this.onScrollEnd?.complete();
    this.onResize?.complete();
    this.onScrollEnd = this.onResize = undefined;
  }

  private readonly _OnResize = (): void => this.onResize?.next();

  private readonly _OnScroll = ({ target }: Event): void => {
    clearTimeout(this._timer);
    this._timer = setTimeout(() => this.onScrollEnd?.next(target instanceof Element ? target.scrollTop : 0), pause);
  };
}
