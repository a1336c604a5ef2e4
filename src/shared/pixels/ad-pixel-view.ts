import {
  afterNextRender,
  afterRenderEffect,
  booleanAttribute,
  DestroyRef,
  Directive,
  ElementRef,
  inject,
  input,
  numberAttribute,
  output,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { merge } from 'rxjs';
import { appLocation } from '../core/navigate';
import { getSignOn } from '../session/user-session';
import { uniqid } from '../util/uniqid';
import { AdPixelViewService } from './ad-pixel-view-service';
import { inViewport } from './in-viewport';
import { type Pairs, sendPixel, withQuery } from './pixel';

const flag = { transform: booleanAttribute };

/**
 * Tells the service once that an offer was seen, and each time it is tapped. To count as seen, its `ad-watch` elements
 * must be visible. Links with `ad-link` get its click address.
 */
@Directive({
  selector: '[ad-pixel]',
  exportAs: 'adPixel',
  host: { '[class]': 'extra_class()', '(click)': '_PixelClicked(false, $event)' },
})
export class AdPixelViewDirective {
  readonly type = input<'upgrade' | ''>('', { alias: 'ad-type' });
  readonly section = input('', { alias: 'adview-section' });
  /** More data for the pixels. The other two are older names for the same input. */
  readonly addl_queries = input<Pairs>({}, { alias: 'addl-queries' });
  readonly adview_queries = input<Pairs>({}, { alias: 'adview-queries' });
  readonly adview_extra = input<Pairs>({});
  readonly totals = input<number>(undefined, { alias: 'adview-totals' });
  readonly position = input<number>(undefined, { alias: 'adview-position' });
  readonly extra_class = input('', { alias: 'extra-class' });
  readonly ad_id = input('', { alias: 'ad-id' });

  /** The offer isn't meant for this member, so nothing is sent. */
  readonly ad_disabled = input(false, { alias: 'ad-disabled', ...flag });
  /** While this is false, the offer doesn't count as seen. */
  readonly view_trigger = input(true, { alias: 'ad-view-trigger', ...flag });
  /** Each new value checks again whether the offer is visible. */
  readonly recheck = input<unknown>(undefined, { alias: 'ad-pixel-recheck' });
  readonly trigger_ratio = input(0.5, {
    alias: 'trigger-ratio',
    transform: (value: unknown) => numberAttribute(value, 0.5),
  });

  readonly click_url = input('', { alias: 'click-url' });
  readonly same_tab = input(false, { alias: 'same-tab', ...flag });
  /** Every link gets its own click id. */
  readonly uniqueClickId = input(false, { alias: 'unique-click-id', ...flag });
  /** Sends a click pixel for any tap on the offer. */
  readonly pixel_click = input(false, { alias: 'ad-pixel-click', ...flag });

  /** The component that shows the offer sets this, so that no template has to pass on what the offer is. */
  offer: () => Pairs = () => ({});

  readonly adSet = output<{ viewid: string; clickid: string }>();

  readonly mainElement = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  readonly viewId = uniqid();
  clickId = uniqid();
  is_viewed = false;
  is_clicked = false;

  private readonly _service = inject(AdPixelViewService);
  private _observer?: IntersectionObserver;
  /**
   * Whether each part is inside its carousel's frame. Others can be on the screen too, but are cut off. Until the
   * browser has reported about a part, it counts as cut off.
   */
  private readonly _inside = new Map<Element, boolean>();

  constructor() {
    const destroyed = inject(DestroyRef);
    afterNextRender(() => {
      this._service.AttachEvents();
      const { onScrollEnd, onResize } = this._service;
      if (onScrollEnd && onResize)
        merge(onScrollEnd, onResize)
          .pipe(takeUntilDestroyed(destroyed))
          .subscribe(() => this._Check());
      this._Watch();
      destroyed.onDestroy(() => {
        this._service.DetachEvents();
        this._observer?.disconnect();
      });
      this.adSet.emit({ viewid: this.viewId, clickid: this.clickId });
    });
    afterRenderEffect(() => {
      this.recheck();
      this.view_trigger();
      this._AddClickIds();
      this._Check();
    });
  }

  /** Counts the offer as seen, for offers that are shown by code. */
  TriggerViewPixel(): Promise<void> {
    if (this.is_viewed || this.ad_disabled()) return Promise.resolve();
    this.is_viewed = true;
    this._observer?.disconnect();
    return sendPixel(this._ViewPairs());
  }

  /**
   * Sends a click. With `should_return`, the caller opens the page; otherwise this opens the click address, if there is
   * one.
   */
  TriggerClickPixel({ should_return, ...more }: { should_return?: boolean } & Pairs = {}): Promise<void> {
    const sent = this._PixelClicked(true);
    if (!should_return && this.click_url()) window.open(this._ClickAddress(more), this.same_tab() ? '_self' : '_blank');
    return sent;
  }

  protected _PixelClicked(forced: boolean, event?: Event): Promise<void> {
    if (this.ad_disabled()) return Promise.resolve();
    if (this.view_trigger()) void this.TriggerViewPixel();
    else if (!forced) return Promise.resolve();
    // Changes the links only afterwards, because this tap still uses the current address.
    if (!forced) requestAnimationFrame(() => this._AddClickIds());
    if (!forced && !this.pixel_click()) return Promise.resolve();
    const upgrade = this.type() === 'upgrade';
    if (upgrade) this.is_clicked = true;
    return sendPixel({
      ...this._ViewPairs(),
      [upgrade ? 'upgclick_id' : 'adview_click']: linkClickId(event) ?? this.clickId,
    });
  }

  private _ViewPairs(): Pairs {
    const more = { ...this.offer(), ...this.adview_extra(), ...this.adview_queries(), ...this.addl_queries() };
    if (this.type() === 'upgrade')
      return {
        upgview_id: this.viewId,
        upgview_page: appLocation().pathname,
        upgview_section: this.section(),
        upgview_groupid: getSignOn()?.groupId,
        upgview_vantage_score: getSignOn()?.score,
        ...more,
      };
    return {
      adview_id: this.viewId,
      adview_pid: this.ad_id(),
      adview_page: appLocation().pathname,
      adview_section: this.section(),
      adview_version: 2,
      adview_totals: this.totals(),
      adview_position: this.position(),
      ...more,
    };
  }

  private _Parts(selector: string): HTMLElement[] {
    return [...this.mainElement.querySelectorAll<HTMLElement>(selector)];
  }

  private _Watch(): void {
    if (typeof IntersectionObserver === 'undefined') return console.log('IntersectionObserver is not initialized.');
    this._observer = new IntersectionObserver(
      (entries) => {
        for (const { target, intersectionRect: rest, boundingClientRect: whole } of entries)
          this._inside.set(target, rest.width >= whole.width / 2);
        this._Check();
      },
      { threshold: [0, 0.25, 0.5, 0.75, 1] },
    );
    this._Observe();
  }

  private _Observe(): void {
    const parts = this._Parts('[ad-watch], a[ad-link]');
    for (const element of parts.length ? parts : [this.mainElement]) {
      if (this._inside.has(element)) continue;
      this._inside.set(element, false);
      this._observer?.observe(element);
    }
  }

  private _Check(): void {
    if (this.is_viewed || !this.view_trigger() || this.ad_disabled()) return;
    if (this._observer) this._Observe();
    const parts = this._Parts('[ad-watch], a[ad-link]');
    const screen = { width: innerWidth, height: innerHeight };
    const seen = (element: HTMLElement, share: number): boolean =>
      this._inside.get(element) !== false && inViewport(element.getBoundingClientRect(), screen, share);
    // If the offer has marked parts, one of them must be completely visible.
    if (parts.length ? parts.some((part) => seen(part, 1)) : seen(this.mainElement, this.trigger_ratio()))
      void this.TriggerViewPixel();
  }

  private _ClickAddress(more: Pairs = {}): string {
    if (this.ad_disabled()) return withQuery(this.click_url(), more);
    return withQuery(this.click_url(), { clickId: this.clickId, viewId: this.viewId, ...more });
  }

  private _AddClickIds(): void {
    if (!this.click_url()) return;
    for (const link of this._Parts('a[ad-link]')) {
      const more = Object.fromEntries(new URLSearchParams(link.dataset['clickparams'] ?? ''));
      link.setAttribute('href', this._ClickAddress(more));
      if (this.uniqueClickId()) this.clickId = uniqid();
    }
  }
}

/** The click id of the tapped link, if it has its own. */
function linkClickId(event?: Event): string | null | undefined {
  const link = event?.target instanceof Element && event.target.closest<HTMLAnchorElement>('a[ad-link]');
  return link ? new URL(link.href, location.href).searchParams.get('clickId') : undefined;
}
