import { booleanAttribute, Directive, ElementRef, inject, input, numberAttribute, Output } from '@angular/core';
import { defer, filter, fromEvent, map, merge, mergeMap, type Observable, of, share, timer } from 'rxjs';
import { type Drag, dragsOn, swipeOf } from './drag';
import { openLink } from './open-link';

/**
 * Taps, swipes and drags, by finger, mouse or keyboard. A tap is the browser's click. Each output listens only if a
 * template binds it. Elements that can be tapped must be buttons or links, or keyboards can't reach them.
 */
@Directive({
  selector: `[zing-touch], [zing-url], [zing-url-container], [onTap], [onTapHover], [onTapOutside], [onTapHoverOutside],
    [onTapDoc], [onClickDoc], [onTapUrl], [onClick], [onClickOutside], [onSwipeLeft], [onSwipeRight], [onSwipeUp],
    [onSwipeDown], [onPan], [onPanEnd], [onPanCancel]`,
  host: {
    '[class.zing-feedback]': 'feedback() && !no_touch()',
    '[class.zing-no-touch]': 'no_touch()',
    '(click)': '_FollowLink($event)',
  },
})
export class TouchGestures {
  /** The link opens like the rest of the app's links. */
  readonly url = input(false, { alias: 'zing-url', transform: booleanAttribute });
  /** All links inside open like the app's links, including those that are added later. */
  readonly url_container = input(false, { alias: 'zing-url-container', transform: booleanAttribute });
  readonly zingUrlContainerTarget = input<string | undefined>(undefined, { alias: 'zing-url-container-target' });
  /** Looks pressed while it is touched. */
  readonly feedback = input(false, { alias: 'zing-url-feedback', transform: booleanAttribute });
  /** Shows no reaction to touches. */
  readonly no_touch = input(false, { alias: 'zing-no-touch', transform: booleanAttribute });
  /** Milliseconds between the tap and `onTap`. */
  readonly zingTapDelay = input(0, { alias: 'zing-tap-delay', transform: numberAttribute });

  /** The finger movements that the browser still handles itself. All others are swipes and pans. */
  private _left?: 'pan-x' | 'pan-y' | 'none';

  private readonly _host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _shared_drags?: Observable<Drag>;

  // Each output is a getter that makes its events when a template listens. Long lists have hundreds of these elements,
  // and each of them uses one or two outputs.
  @Output() get onTap(): Observable<MouseEvent> {
    return this._clicks.pipe(mergeMap((event) => this._AfterDelay(event)));
  }
  @Output() get onClick(): Observable<MouseEvent> {
    return this._clicks;
  }
  @Output() get onTapUrl(): Observable<MouseEvent> {
    return this._clicks.pipe(filter((event) => this._Link(event) !== null));
  }
  @Output() get onTapDoc(): Observable<MouseEvent> {
    return this._doc_clicks;
  }
  @Output() get onClickDoc(): Observable<MouseEvent> {
    return this._doc_clicks;
  }
  @Output() get onTapOutside(): Observable<MouseEvent> {
    return this._outside;
  }
  @Output() get onClickOutside(): Observable<MouseEvent> {
    return this._outside;
  }
  /** With a mouse, it is enough to enter or leave the element. */
  @Output() get onTapHover(): Observable<MouseEvent> {
    return merge(this._clicks, this._Mouse('pointerenter'));
  }
  @Output() get onTapHoverOutside(): Observable<MouseEvent> {
    return merge(this._outside, this._Mouse('pointerleave'));
  }

  @Output() get onSwipeLeft(): Observable<Drag> {
    return this._Swipes('left');
  }
  @Output() get onSwipeRight(): Observable<Drag> {
    return this._Swipes('right');
  }
  @Output() get onSwipeUp(): Observable<Drag> {
    return this._Swipes('up');
  }
  @Output() get onSwipeDown(): Observable<Drag> {
    return this._Swipes('down');
  }
  @Output() get onPan(): Observable<Drag> {
    return this._Pans('move');
  }
  @Output() get onPanEnd(): Observable<Drag> {
    return this._Pans('end');
  }
  @Output() get onPanCancel(): Observable<Drag> {
    return this._Pans('cancel');
  }

  private get _clicks(): Observable<MouseEvent> {
    return fromEvent<MouseEvent>(this._host, 'click');
  }
  private get _doc_clicks(): Observable<MouseEvent> {
    return fromEvent<MouseEvent>(document, 'click');
  }
  private get _outside(): Observable<MouseEvent> {
    return this._doc_clicks.pipe(filter((event) => !this._IsInside(event)));
  }
  private get _drags(): Observable<Drag> {
    return (this._shared_drags ??= dragsOn(this._host).pipe(share()));
  }

  protected _FollowLink(event: MouseEvent): void {
    const link = this.url() || this.url_container() ? this._Link(event) : null;
    // With a modifier key, the browser opens the link in a new tab or window, as the member wants.
    if (!link || event.defaultPrevented || event.ctrlKey || event.metaKey || event.shiftKey) return;
    event.preventDefault();
    openLink(link, this.url_container() ? this.zingUrlContainerTarget() : undefined);
  }

  private _Link({ target }: Event): HTMLAnchorElement | null {
    const link = target instanceof Element ? target.closest<HTMLAnchorElement>('a[href]') : null;
    return link && this._host.contains(link) ? link : null;
  }

  /** Uses the event's path, because the tapped element may already be gone from the page. */
  private _IsInside(event: Event): boolean {
    return event.composedPath().includes(this._host);
  }

  private _AfterDelay(event: MouseEvent): Observable<MouseEvent> {
    const delay = this.zingTapDelay();
    return delay > 0 ? timer(delay).pipe(map(() => event)) : of(event);
  }

  private _Mouse(type: 'pointerenter' | 'pointerleave'): Observable<PointerEvent> {
    return fromEvent<PointerEvent>(this._host, type).pipe(filter(({ pointerType }) => pointerType === 'mouse'));
  }

  private _Swipes(way: 'left' | 'right' | 'up' | 'down'): Observable<Drag> {
    return this._Takes(way === 'left' || way === 'right' ? 'pan-y' : 'pan-x').pipe(
      filter((drag) => drag.kind === 'end' && swipeOf(drag) === way),
    );
  }

  private _Pans(kind: Drag['kind']): Observable<Drag> {
    return this._Takes('none').pipe(filter((drag) => drag.kind === kind));
  }

  private _Takes(left_to_browser: 'pan-x' | 'pan-y' | 'none'): Observable<Drag> {
    return defer(() => {
      const both = this._left !== undefined && this._left !== left_to_browser;
      this._left = both ? 'none' : left_to_browser;
      this._host.style.touchAction = this._left === 'none' ? 'pinch-zoom' : `${this._left} pinch-zoom`;
      return this._drags;
    });
  }
}
