import { DestroyRef, inject, Injector, signal } from '@angular/core';
import { whenQuiet } from '../util/when-quiet';
import type { OpenPopup, PopupContent, PopupOptions } from './open-popup';

// The code for popups loads after the first paint, so that pages with popups stay small.
const load = () => import('./open-popup');
let is_preloading = false;

/** Opens tips, short lists and pickers next to an element. Only one is open at a time, and it closes with its owner. */
export class Popup {
  readonly opened = signal(false);

  private readonly _injector = inject(Injector);
  private _open?: OpenPopup;
  /** Counts how often `Open` and `Close` were called. A popup whose code loads too late is then not opened. */
  private _turn = 0;

  constructor() {
    if (!is_preloading) whenQuiet(load);
    is_preloading = true;
    inject(DestroyRef).onDestroy(() => void this.Close());
  }

  /** A component gets `data` as its input, and `closeDialog`, as in a modal host. Resolves with its result, or null. */
  async Open(anchor: Element, content: PopupContent, options: PopupOptions = {}) {
    const closed = this.Close();
    // If `Close` is called before the popup is there, it must not open any more.
    const turn = this._turn;
    await closed;
    const { openPopup } = await load();
    if (turn !== this._turn || !anchor.isConnected) return null;
    const open = (this._open = openPopup(this._injector, anchor, content, options));
    this.opened.set(true);
    const result = await open.closed;
    if (this._open === open) {
      this._open = undefined;
      this.opened.set(false);
    }
    return result;
  }

  async Close(result?: unknown): Promise<void> {
    this._turn += 1;
    this._open?.close(result);
    await this._open?.closed;
  }

  GetActiveComponent<T>(): T | undefined {
    return this._open?.component as T | undefined;
  }

  /** The popup's element, to tell taps inside from taps outside. */
  get element(): HTMLElement | undefined {
    return this._open?.element;
  }
}
