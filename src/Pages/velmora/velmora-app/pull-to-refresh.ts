import { Component, DestroyRef, ElementRef, inject, signal } from '@angular/core';
import { Router } from '@angular/router';
import { pageAt } from '../../../shared/core/address-kind';
import { events } from '../../../shared/core/events';
import { AppContainer } from '../../../shared/overlay/modal-dialog';
import { CurrentPage } from '../../../shared/page/current-page';
import { OnPullRefresh } from './on-pull-refresh';

/** The distance in pixels that counts as a pull. Shorter ones are accidental. */
const far = 120;
/** The indicator moves at half the speed of the finger, as if it were heavy. */
const weight = 0.5;

/** Refreshes the page when the member pulls it down at its top, with an indicator that follows the finger. */
@Component({
  selector: 'pull-to-refresh',
  template: '<div class="refresh-pull-circle"></div>',
  styleUrl: 'pull-to-refresh.scss',
  host: {
    class: 'refresh-pull-boxptr',
    'aria-hidden': 'true',
    '[class.far]': 'pulled() >= far',
    '[class.held]': 'pulled() > 0',
    '[style.translate]': "'0 ' + Math.min(pulled(), far * 1.4) * weight + 'px'",
  },
})
export class PullToRefresh {
  protected readonly far = far;
  protected readonly weight = weight;
  protected readonly Math = Math;
  protected readonly pulled = signal(0);

  private readonly _router = inject(Router);
  private readonly _current = inject(CurrentPage);
  private readonly _circle = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private _from: Touch | null = null;
  private _disabled = false;
  private _running = false;

  constructor() {
    const ends = new AbortController();
    const { signal: until } = ends;
    const on = (name: 'touchstart' | 'touchmove' | 'touchend' | 'touchcancel', handle: (event: TouchEvent) => void) =>
      AppContainer()?.addEventListener(name, handle, { passive: true, signal: until });
    on('touchstart', (event) => this._Start(event));
    on('touchmove', (event) => this._Move(event));
    on('touchend', () => void this._End());
    on('touchcancel', () => this._Drop());
    const disabled = events.subscribe('$native:pull-refresh:disabled', (off) => (this._disabled = off));
    inject(DestroyRef).onDestroy(() => {
      ends.abort();
      disabled.unsubscribe();
    });
  }

  private _Start(event: TouchEvent): void {
    const may = !this._disabled && !this._running && pageAt(this._router.url)?.kind !== 'step';
    // The member scrolls the page back up or a long text in it, or drags a card or a picture.
    const isOther = (place: EventTarget): boolean =>
      place instanceof Element && (place.scrollTop > 0 || getComputedStyle(place).touchAction === 'none');
    const is_pull = event.touches.length === 1 && !event.composedPath().some(isOther);
    this._from = (may && is_pull && event.touches[0]) || null;
  }

  private _Move({ touches }: TouchEvent): void {
    const [touch] = touches;
    if (!this._from || !touch) return;
    const down = touch.clientY - this._from.clientY;
    // The member is scrolling sideways or down, so this gesture can't become a pull anymore.
    const other = Math.abs(touch.clientX - this._from.clientX) > Math.abs(down) || down < 0;
    if (this.pulled() === 0 && other) this._from = null;
    else this.pulled.set(Math.max(0, down));
  }

  private async _End(): Promise<void> {
    if (this._from && this.pulled() >= far) {
      this._running = true;
      this._from = null;
      this.pulled.set(far);
      await OnPullRefresh(document, this._router, this._current);
      this._circle.querySelector('.spinning')?.classList.remove('spinning');
      this._running = false;
    }
    this._Drop();
  }

  private _Drop(): void {
    if (this._running) return;
    this._from = null;
    this.pulled.set(0);
  }
}
